import { push } from '../../link'
import { get, origin, table, text, type User } from '../../peer'
import { changeBalance } from '../money/wallet'
import { room } from './rooms'

const FUEL_PER_LEVEL = 2_000
const LEVELS = 6
const MVP = 2
const IGNITER = 3
const PRIZE = 500
const SHOW = { charging: 1, half: 2, launch: 3 }

/**
 * The rocket of each room. Gifts fill it. When a level is full, the users who sent the most and the last gift win
 * coins.
 */
const rockets = table((_roomId: string) => ({ level: 1, fuel: 0, givers: new Map<User, number>() }))

function rocketOf(roomId: string, winnerList: object[] = []) {
  const { level, fuel } = rockets(roomId)
  const { roomUid, title, country } = room(roomId).info
  const progress = Math.min(1, fuel / (level * FUEL_PER_LEVEL))
  return {
    roomId,
    roomUid,
    countryCode: country,
    level,
    levelExp: level * FUEL_PER_LEVEL,
    curExp: fuel,
    progress,
    showStatus: progress === 1 ? SHOW.launch : progress >= 0.5 ? SHOW.half : SHOW.charging,
    winnerList,
    rocketUrl: `${origin}/h5/game/`,
    prizeHisUrl: `${origin}/h5/game/`,
    roomName: title,
  }
}
export function fuelRocket(roomId: string, from: User, gold: number): void {
  const rocket = rockets(roomId)
  rocket.fuel += gold
  rocket.givers.set(from, (rocket.givers.get(from) ?? 0) + gold)
  push(`room:${roomId}`, 'RoomBigRocketStatusEvent', { msg: rocketOf(roomId) })
  if (rocket.fuel < rocket.level * FUEL_PER_LEVEL) return

  const [mvp] = [...rocket.givers].sort(([, a], [, b]) => b - a)[0]!
  const winner = ({ uid, nick, avatar }: User, role: number) => ({ uid, nick, avatar, role })
  const launched = rocketOf(roomId, [winner(mvp, MVP), winner(from, IGNITER)])
  for (const channel of [`room:${roomId}`, 'global_lobby'])
    push(channel, 'RoomBigRocketPrizeEvent', { ...launched, msg: launched })
  for (const { uid } of new Set([mvp, from])) {
    changeBalance(uid, PRIZE, 'Rocket')
    const coins = { prizeUrl: `${origin}/demo/emoji/1fa99.webp`, prizeName: 'Coins', prizeCount: PRIZE }
    push(`global:${uid}`, 'RoomBigRocketWinnerEvent', { role: uid === mvp.uid ? MVP : IGNITER, prizeResults: [coins] })
  }
  Object.assign(rocket, { level: (rocket.level % LEVELS) + 1, fuel: 0 })
  rocket.givers.clear()
  push(`room:${roomId}`, 'RoomBigRocketStatusEvent', { msg: rocketOf(roomId) })
}
/** Returns a room's rocket, or null if nobody has sent a gift there yet. */
export const activeRocket = (roomId: string) => {
  const { level, fuel } = rockets(roomId)
  return fuel || level > 1 ? rocketOf(roomId) : null
}
get('/api/rocket/room/schedule/hasActiveRocket', { roomId: text }, ({ roomId }) => activeRocket(roomId))
