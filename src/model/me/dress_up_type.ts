import type { Text } from '#/utils/translate'

/** Types of store items, with their IDs on the server. `gift` is one of them, because the backpack also has gifts. */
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

/** Tabs of the store. The backpack has the same tabs, and one for gifts before them. */
export const dressUpTabs: readonly [type: DressUpType, title: Text][] = [
  [DressUpType.avatarFrame, 'Avatar frame'],
  [DressUpType.ripple, 'Ripple'],
  [DressUpType.bubble, 'Bubble'],
  [DressUpType.roomBackGround, 'Room background'],
  [DressUpType.admissionDisplay, 'Admission display'],
  [DressUpType.vehicle, 'Vehicle'],
  [DressUpType.pageAnimation, 'Page animation'],
]
