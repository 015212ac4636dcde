import { overlay } from '../../../../../overlay/overlay'

/** Lets owner and managers set up a PK. */
export const showPkSetup = (_roomId: string) =>
  void overlay.show(<p className="h-300 bg-panel">PK</p>, { alignment: 'bottom', tag: 'PkSetting' })
