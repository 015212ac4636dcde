import { overlay } from '../../../../../overlay/overlay'

/** Shows the lucky bags that wait in the room. */
export const showLuckyBagList = (_roomId: string) =>
  void overlay.show(<p className="h-300 bg-panel">Lucky Box</p>, { alignment: 'bottom', tag: 'LuckyBagListDialog' })
