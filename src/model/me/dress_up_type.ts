import type { Text } from '#/utils/translate'

/** What can be worn, by the server's numbers. Gifts lie in the backpack beside it. */
export const DressUpType = {
  gift: 0,
  bubble: 2,
  avatarFrame: 3,
  admissionDisplay: 4,
  ripple: 5,
  roomBackGround: 6,
  pageAnimation: 7,
  vehicle: 8,
} as const
export type DressUpType = (typeof DressUpType)[keyof typeof DressUpType]

/** The tabs of the store; the backpack has one more before them. */
export const dressUpTabs: readonly [type: DressUpType, title: Text][] = [
  [DressUpType.avatarFrame, 'Avatar frame'],
  [DressUpType.ripple, 'Ripple'],
  [DressUpType.bubble, 'Bubble'],
  [DressUpType.roomBackGround, 'Room background'],
  [DressUpType.admissionDisplay, 'Admission display'],
  [DressUpType.vehicle, 'Vehicle'],
  [DressUpType.pageAnimation, 'Page animation'],
]
