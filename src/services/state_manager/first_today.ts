import { SpUtil } from '#/utils/sp_util'
import { authenticationUIDProvider } from './authentication_state'

/** Whether the user hasn't been here yet today. Counts each user of the phone; the names are those of two preferences. */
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
