import { get, int, onReset, origin, type User, users } from '../../peer'
import { signUpListeners } from './accounts'
import { isNewcomer } from './people'

const kinds = ['active', 'wealth', 'charm'] as const
type Kind = (typeof kinds)[number]
const icon = (kind: Kind) => `${origin}/demo/levels/${kind}.webp`
const STEP = 1000

const points = ({ uid }: User, kind: Kind) =>
  isNewcomer(uid) ? 0 : ((uid * (kinds.indexOf(kind) + 7)) % 60 || 59) * 730
const levelOf = (user: User, kind: Kind) => 1 + Math.floor(points(user, kind) / STEP)
function showLevels(user: User): void {
  for (const kind of kinds)
    Object.assign(user.userLevel as object, {
      [`${kind}Level`]: levelOf(user, kind),
      [`${kind}LevelIcon`]: icon(kind),
    })
}
onReset(() => users.forEach(showLevels))
signUpListeners.push(showLevels)

/** Returns the bonus on experience that nobles and VIPs get, in percent. */
function bonuses({ userLevel }: User) {
  const level = userLevel as {
    aristocracyLevel?: number
    aristocracyIcon?: string
    vipLevel?: number
    vipIcon?: string
  }
  const { aristocracyLevel: grade, aristocracyIcon, vipLevel, vipIcon } = level
  return {
    aristocracyInfo: grade ? { aristocracyId: grade, iconUrl: aristocracyIcon, addition: 5 * grade } : null,
    vipInfo: vipLevel ? { vipLevel, iconUrl: vipIcon, addition: 2 * vipLevel } : null,
  }
}

for (const kind of kinds)
  get(`/api/user/level/${kind}`, {}, ({ user }) => {
    const currentLevel = levelOf(user, kind)
    return {
      uid: user.uid,
      userCurrentLevelAmount: points(user, kind),
      currentLevel,
      nextLevel: currentLevel + 1,
      nextLevelAmount: currentLevel * STEP,
      icon: icon(kind),
      ...bonuses(user),
    }
  })
get('/api/user/level/getMedal', { type: int }, ({ type }) => {
  const kind = kinds[type - 1] ?? 'active'
  return {
    levelPrivileges: {
      active: 'Spend time in rooms. From level 10 you may open a room of your own.',
      wealth: 'Send gifts. Each level makes your badge shine more.',
      charm: 'Receive gifts. From level 20 diamonds can be exchanged.',
    }[kind],
    medalLevels: [1, 10, 20, 30, 40, 50].map((from, i) => ({
      medalNum: `${from}-${from + (from === 1 ? 8 : 9)}`,
      medalPic: `${origin}/demo/levels/${kind}${i + 1}.webp`,
    })),
  }
})
