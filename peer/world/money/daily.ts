import { DAY, get, int, now, picture, post, refuse, table } from '../../peer'
import { gradeOf } from '../people/aristocracy'
import { book } from './wallet'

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

/** The days that a user has checked in, of the seven that make a round, and the last of them. */
const calendar = table((uid: number) => ({ signed: uid % 5, last: 0 }))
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
  book(user.uid, rewards[days.signed++]! + (gradeOf(user) ? BONUS : 0), 'Check-in')
  days.last = today()
  return true
})

const [OPEN, DONE, CLAIMED] = [1, 2, 3] as const
export const MAKE_A_PRESENT = 3
const missions = [
  {
    missionId: 1,
    icon: '🎙',
    missionName: 'Take a seat',
    missionDesc: 'Sit in a room for 10 minutes',
    taskVal: 10,
    coins: 20,
  },
  { missionId: 2, icon: '💬', missionName: 'Say hello', missionDesc: 'Write in 3 rooms', taskVal: 3, coins: 10 },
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
  { missionId: 8, icon: '📱', missionName: 'Stay safe', missionDesc: 'Bind your phone', taskVal: 1, coins: 100 },
]
/** What a user has done on the last day that he looked. The second mission is done, the first under way. */
const days = table((_uid: number) => ({ day: 0, progress: new Map<number, number>() }))
function progress(uid: number) {
  const row = days(uid)
  if (row.day !== today()) Object.assign(row, { day: today(), progress: new Map([[2, DONE]]) })
  return row.progress
}
/** The user has done what a mission asks for. */
export function complete(uid: number, missionId: number): void {
  if (progress(uid).get(missionId) !== CLAIMED) progress(uid).set(missionId, DONE)
}
get('/api/mission/list', {}, ({ user }) =>
  ['Daily tasks', 'Once'].map((typeDesc, i) => ({
    missionType: i + 1,
    typeDesc,
    missionInfos: missions
      .filter(({ missionId }) => missionId > 5 === i > 0)
      .map(({ icon, coins: amount, ...mission }) => {
        const status = progress(user.uid).get(mission.missionId) ?? OPEN
        const rate = status === OPEN ? Math.floor(mission.taskVal / 2) : mission.taskVal
        return { ...mission, icon: picture(icon), status, rate, rewardVOs: [coins(amount)] }
      }),
  })),
)
post('/api/mission/claimReward', { missionId: int }, ({ missionId, user }) => {
  if (progress(user.uid).get(missionId) !== DONE) refuse('This task is not done yet')
  const mission = missions.find((mission) => mission.missionId === missionId)!
  progress(user.uid).set(missionId, CLAIMED)
  book(user.uid, mission.coins, mission.missionName)
  return [coins(mission.coins)]
})
