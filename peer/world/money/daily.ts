import { DAY, get, int, now, picture, post, refuse, table, type User } from '../../peer'
import { phoneOf } from '../people/accounts'
import { gradeOf } from '../people/aristocracy'
import { isNewcomer } from '../people/people'
import { changeBalance } from './wallet'

const COINS = 1
const coins = (amount: number) => ({
  resourceId: 1,
  arName: 'كوينز',
  enName: 'Coins',
  packId: amount,
  resourceType: 1,
  goodsConsumeType: COINS,
  prizeIcon: picture('🪙'),
  prizeId: 1,
  durationType: 1,
  durationDays: 0,
  amount,
})

const today = () => Math.floor(now() / DAY)

/** Number of daily check-ins in the current round of seven, and the day of the latest one. */
const calendar = table((uid: number) => ({ signed: isNewcomer(uid) ? 0 : uid % 5, last: 0 }))
const rewards = [10, 20, 30, 40, 50, 60, 200]
const BONUS = 100
get('/api/mission/signInfo', {}, ({ user }) => {
  const { last, signed: all } = calendar(user.uid)
  const isSigned = last === today()
  const signed = isSigned ? all : all % rewards.length
  return {
    continuousDays: all,
    signInfos: rewards.map((amount, i) => ({
      dayIdx: i + 1,
      rewardPackId: amount,
      signed: i < signed,
      thisDay: i === signed - (isSigned ? 1 : 0),
      rewardVOs: [coins(amount)],
    })),
    aristocracySignInfo: { source: gradeOf(user) ? 0 : 5, rewardVOs: coins(BONUS) },
  }
})
post('/api/mission/sign', {}, ({ user }) => {
  const days = calendar(user.uid)
  if (days.last === today()) refuse('You have checked in today')
  days.signed %= rewards.length
  changeBalance(user.uid, rewards[days.signed++]! + (gradeOf(user) ? BONUS : 0), 'Check-in')
  days.last = today()
  return true
})

const [OPEN, DONE, CLAIMED] = [1, 2, 3] as const
export const TAKE_A_SEAT = 1
export const SAY_HELLO = 2
export const MAKE_A_PRESENT = 3
const STAY_SAFE = 8
const missions = [
  {
    missionId: TAKE_A_SEAT,
    icon: '🎙',
    missionName: 'Take a seat',
    missionDesc: 'Sit in a room for 10 minutes',
    taskVal: 10,
    coins: 20,
  },
  {
    missionId: SAY_HELLO,
    icon: '💬',
    missionName: 'Say hello',
    missionDesc: 'Write in 3 rooms',
    taskVal: 3,
    coins: 10,
  },
  {
    missionId: MAKE_A_PRESENT,
    icon: '🎁',
    missionName: 'Make a present',
    missionDesc: 'Send a gift',
    taskVal: 1,
    coins: 30,
  },
  {
    missionId: 6,
    icon: '🎰',
    missionName: 'Try your luck',
    missionDesc: 'Play in your own room',
    taskVal: 1,
    coins: 50,
  },
  {
    missionId: STAY_SAFE,
    icon: '📱',
    missionName: 'Stay safe',
    missionDesc: 'Bind your phone',
    taskVal: 1,
    coins: 100,
  },
]
/** A user's progress in each mission on one day, and the missions whose reward they have claimed. */
const days = table((_uid: number) => ({ day: 0, done: new Map<number, Set<unknown>>(), claimed: new Set<number>() }))
/** Progress of the prepared users at the start of each day: the first mission is half done, the second one complete. */
const begun = () =>
  new Map([
    [TAKE_A_SEAT, new Set<unknown>([1, 2, 3, 4, 5])],
    [SAY_HELLO, new Set<unknown>([1, 2, 3])],
  ])
function dayOf(uid: number) {
  const row = days(uid)
  if (row.day !== today())
    Object.assign(row, { day: today(), done: isNewcomer(uid) ? new Map() : begun(), claimed: new Set() })
  return row
}
/** Counts something that a user has done for a mission. The same `thing` counts only once. */
export function countForMission(uid: number, missionId: number, thing: unknown): void {
  const { done } = dayOf(uid)
  done.set(missionId, new Set(done.get(missionId)).add(thing))
}
function progressOf(user: User, { missionId, taskVal }: { missionId: number; taskVal: number }) {
  const { done, claimed } = dayOf(user.uid)
  const count = missionId === STAY_SAFE ? Number(!!phoneOf(user)) : (done.get(missionId)?.size ?? 0)
  const rate = Math.min(count, taskVal)
  return { rate, status: claimed.has(missionId) ? CLAIMED : rate === taskVal ? DONE : OPEN }
}
get('/api/mission/list', {}, ({ user }) =>
  ['Daily tasks', 'Once'].map((typeDesc, i) => ({
    missionType: i + 1,
    typeDesc,
    missionInfos: missions
      .filter(({ missionId }) => missionId > 5 === i > 0)
      .map(({ icon, coins: amount, ...mission }) => ({
        ...{ ...mission, ...progressOf(user, mission) },
        icon: picture(icon),
        rewardVOs: [coins(amount)],
      })),
  })),
)
post('/api/mission/claimReward', { missionId: int }, ({ missionId, user }) => {
  const mission = missions.find((mission) => mission.missionId === missionId)
  if (!mission || progressOf(user, mission).status !== DONE) return refuse('This task is not done yet')
  dayOf(user.uid).claimed.add(missionId)
  changeBalance(user.uid, mission.coins, mission.missionName)
  return [coins(mission.coins)]
})
