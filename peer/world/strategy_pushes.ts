import { origin, post, text } from '../peer'
import { heat, rooms } from './room/rooms'

/** What is offered by itself, and how many seconds after the event. */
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
  const [hottest] = [...rooms.values()]
    .filter(({ info }) => info.roomUid !== user.uid)
    .sort((a, b) => heat(b) - heat(a))
  return { type, requestId: type === 'game' ? `${origin}/h5/game/index.html` : hottest?.info.roomId }
})
post('/api/strategyPush/throwAway', { eventType: text }, () => null)
