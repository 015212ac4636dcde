import type { LuckyBagModel } from '../../../model/room/lucky'
import { overlay, type Shown } from '../../../overlay/overlay'

/** Has the user open a bag. Settles when the next one may come. */
export const openLuckyBag = (_bag: LuckyBagModel): Shown<void> => overlay.show('')
