import { overlay } from '../../../../../overlay/overlay'

/** Shows the room's lucky wheel. */
export const showLuckyWheel = (_roomId: string) =>
  void overlay.show(<p className="h-300 bg-panel">Lucky Wheel</p>, { alignment: 'bottom', tag: 'LuckyWheel' })
