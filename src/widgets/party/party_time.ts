import { formatString } from '#/extension/ex_date'
import type { GamePartyModel } from '#/model/home/game_party'
import { serverNow } from '#/utils/server_clock'
import { DAY, MINUTE } from '#/utils/time'
import { leftToRight, tr } from '#/utils/translate'

const daysBetween = (from: number, to: number) =>
  Math.round((new Date(to).setHours(0, 0, 0, 0) - new Date(from).setHours(0, 0, 0, 0)) / DAY)

/** Returns the start time of a party that hasn't started yet, as in "Start in 5 minutes" or "Today,20:31-21:31". */
export function partyTime({ beginsAt, endsAt }: Pick<GamePartyModel, 'beginsAt' | 'endsAt'>): string {
  const now = serverNow()
  const days = daysBetween(now, beginsAt)
  if (days === 0 && beginsAt - now < 30 * MINUTE)
    return tr('Start in {} minutes', Math.max(0, Math.floor(beginsAt / MINUTE) - Math.floor(now / MINUTE)))
  if (days === 2) return tr('the day after tomorrow')
  const day = tr((['Today', 'Tomorrow'] as const)[days] ?? 'Overmorrow')
  const hours = leftToRight(`${formatString(beginsAt, 'HH:mm')}-${formatString(endsAt, 'HH:mm')}`)
  return `${tr('{},{}', day, hours)}${daysBetween(beginsAt, endsAt) > 0 ? tr('(Next day)') : ''}`
}
