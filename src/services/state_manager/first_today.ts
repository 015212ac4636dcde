import { SpUtil } from '#/utils/sp_util'
import { authenticationUIDProvider } from './authentication_state'

/**
 * Returns true only for the first call of a day by each user. The parameters are the names of the preferences that
 * store the day and its users. Only the day of the month is compared, so the 5th of May can count as the same day as
 * the 5th of April.
 */
export async function isFirstToday(dayKey: string, usersKey: string): Promise<boolean> {
  const today = new Date().getDate()
  const isSameDay = (await SpUtil.getInt(dayKey)) === today
  const users = isSameDay ? await SpUtil.getStringList(usersKey, []) : []
  const uid = `${authenticationUIDProvider().value ?? 0}`
  if (users.includes(uid)) return false
  await SpUtil.setInt(dayKey, today)
  await SpUtil.setStringList(usersKey, [...users, uid])
  return true
}
