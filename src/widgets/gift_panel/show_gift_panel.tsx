import { overlay } from '../../overlay/overlay'

export interface GiftPanelOptions {
  /** None outside of rooms. */
  roomId?: string | undefined
  /** Who gets the gift, when that is settled. */
  uid?: number | undefined
  /** Opens at what the user has already. */
  isBackpack?: boolean | undefined
}

/** Lets the user choose a gift and send it. */
export const showGiftPanel = (_: GiftPanelOptions) =>
  void overlay.show(<p className="h-300 bg-black/90">GiftPanel</p>, { alignment: 'bottom', tag: 'gift_panel' })
