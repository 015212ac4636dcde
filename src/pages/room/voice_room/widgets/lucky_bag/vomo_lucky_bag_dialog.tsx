import { overlay } from '../../../../../overlay/overlay'

/** Lets the user put a lucky bag into the room. */
export const showLuckyBag = (_roomId: string) =>
  void overlay.show(<p className="h-300 bg-panel">Lucky Box</p>, { alignment: 'bottom', tag: 'LuckyBagDialog' })
