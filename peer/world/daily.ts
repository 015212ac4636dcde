import { get, int, picture, post, refuse, table } from '../peer'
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

/** The days that a user has checked in, of the seven that make a round. */
const calendar = table((uid: number) => ({ signed: uid % 5, today: false }))
const rewards = [10, 20, 30, 40, 50, 60, 200]
get('/api/mission/signInfo', {}, ({ user }) => {
  const { signed, today } = calendar(user.uid)
  return {
    continuousDays: signed,
    signInfos: rewards.map((amount, i) => ({
      dayIdx: i + 1,
      rewardPackId: amount,
      signed: i < signed,
      thisDay: i === signed - (today ? 1 : 0),
      rewardVOs: [coins(amount)],
    })),
    aristocracySignInfo: { source: 2, rewardVOs: coins(100) },
  }
})
post('/api/mission/sign', {}, ({ user }) => {
  const days = calendar(user.uid)
  if (days.today) refuse('You have checked in today')
  book(user.uid, rewards[days.signed++]!, 'Check-in')
  days.today = true
  return true
})

const [OPEN, DONE, CLAIMED] = [1, 2, 3] as const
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
  { missionId: 3, icon: '🎁', missionName: 'Make a present', missionDesc: 'Send a gift', taskVal: 1, coins: 30 },
  { missionId: 8, icon: '📱', missionName: 'Stay safe', missionDesc: 'Bind your phone', taskVal: 1, coins: 100 },
]
/** The second mission is done, the first under way. */
const progress = table((_uid: number) => new Map<number, number>([[2, DONE]]))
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
