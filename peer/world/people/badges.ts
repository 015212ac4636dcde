import { get, int, list, now, picture, post, refuse, text, type User } from '../../peer'
import { gradeOf } from './aristocracy'
import './accounts'
import { isNewcomer } from './people'

const MAX = 3
/** All badges. `medalType` is 1 for achievements, 2 for gifts, and 3 for special badges. */
const badges = [
  { medalType: 1, letter: '🎙', medalName: 'Speaker', desc: 'Talk in a room for {} hours' },
  { medalType: 1, letter: '🌍', medalName: 'Explorer', desc: 'Visit {} rooms' },
  { medalType: 1, letter: '🤝', medalName: 'Friend of all', desc: 'Have {} friends' },
  { medalType: 2, letter: '🌹', medalName: 'Rose garden', desc: 'Receive {} roses' },
  { medalType: 2, letter: '🧸', medalName: 'Bear hug', desc: 'Receive {} teddies' },
  { medalType: 3, letter: '🎉', medalName: 'First summer', desc: 'Be here for {} days' },
].map((badge, i) => ({ ...badge, id: `${100 * badge.medalType + i}` }))
type Badge = (typeof badges)[number]

/** Returns the stage of a badge that a user has reached, from 0 (none) to 3. */
const stageOf = (uid: number, { id }: Badge) => (isNewcomer(uid) ? 0 : (uid + Number(id)) % 4)
const stages = (badge: Badge, reached: number) =>
  [10, 50, 200].map((count, i) => ({
    stage: i + 1,
    desc: badge.desc.replace('{}', `${count}`),
    icon: picture(badge.letter),
    obtainTime: i < reached ? new Date(now() - (9 - i) * 1e8).toISOString() : null,
  }))

get('/api/medal/showList', { type: int }, ({ type, user }) =>
  badges
    .filter(({ medalType }) => medalType === type)
    .map((badge) => {
      const currentStage = stageOf(user.uid, badge)
      return { ...badge, currentStage, medalStages: stages(badge, currentStage) }
    }),
)
get('/api/medal/achieved', { targetUid: int }, ({ targetUid }) =>
  badges
    .filter((badge) => stageOf(targetUid, badge))
    .map((badge) => ({ ...badge, ...stages(badge, stageOf(targetUid, badge))[stageOf(targetUid, badge) - 1] })),
)
const places = (user: User) => ({ 4: 6, 5: 8, 6: 10 })[gradeOf(user)] ?? MAX
get('/api/medal/wearingNum', {}, ({ user }) => ({ wearingNum: places(user) }))
post('/api/medal/wear', { medalIds: list(text) }, ({ medalIds, user }) => {
  if (medalIds.length > places(user)) refuse('Badges worn to the upper limit')
  user.userWearMedalVOS = medalIds.map((id, sortingOrder) => {
    const badge = badges.find((badge) => badge.id === id) ?? refuse('You have no such badge')
    return { id, icon: picture(badge.letter), sortingOrder }
  })
})
