import { origin, post, text } from '../peer'
import { byHeat } from './room/rooms'

/** Rooms and games that are offered after an event, and the delay in seconds. */
const rules = {
  NEW_USER_IN_ROOM: { timer: 2, type: 'room' },
  RECOMMEND_IN_ROOM: { timer: 300, type: 'room' },
  HOST_SIDE_GAME_HALL: { timer: 300, type: 'game' },
  HOST_INVITATION_ROOM_GAME: { timer: 600, type: 'game' },
}
post('/api/strategyPush/getStrategyPushConfig', {}, () =>
  Object.entries(rules).map(([eventType, { timer }]) => ({ eventType, timesCount: [{ timer, count: 1 }] })),
)
post('/api/strategyPush/getStrategyPush', { eventType: text }, ({ eventType, user }) => {
  const { type } = rules[eventType as keyof typeof rules]
  const hottest = byHeat().find(({ info }) => info.roomUid !== user.uid)
  return { type, requestId: type === 'game' ? `${origin}/h5/game/index.html` : hottest?.info.roomId }
})
post('/api/strategyPush/throwAway', { eventType: text }, () => null)
