import { overlay } from '#/overlay/overlay'
import { lazyPage } from '#/router/lazy_page'
import { meWallerDataProvider } from '#/services/payment/me_waller_data'
import { roomOnlineUserCountProvider } from '#/services/room_manager/room_audience'
import type { Unsubscribe } from '#/state/notifier'
import { tr } from '#/utils/translate'
import { importWhenIdle } from '#/utils/wait'
import { fetchPicture } from '#/widgets/network_image'
import { giftListProvider, giftPageViewIndexProvider, tabGiftListProvider } from './choice/gift_list'

export interface GiftPanelOptions {
  roomId: string
  /** Id of the user who gets the gift. If undefined, the sender chooses the receivers in the panel. */
  uid?: number | undefined
  /** True to open the panel at the user's backpack. Otherwise, it shows the same page as last time. */
  isBackpack?: boolean | undefined
}

/** Size of a gift's picture, in units of 1/375 of the screen's width. */
export const GIFT_SIZE = 48

const GiftPanel = lazyPage(async () => (await import('./gift_panel')).GiftPanel)

/**
 * Opens the panel in which the user chooses a gift and sends it. If they close it without sending, they may get an
 * offer for their first recharge.
 */
export function showGiftPanel({ roomId, uid, isBackpack }: GiftPanelOptions): void {
  if (isBackpack) giftPageViewIndexProvider().show('backpack')
  tabGiftListProvider().refresh()
  meWallerDataProvider().refresh()
  const panel = overlay.show(<GiftPanel roomId={roomId} uid={uid} close={() => panel.close()} />, {
    alignment: 'bottom',
    tag: 'gift_panel',
    label: tr('Gifts'),
    maskColor: 'transparent',
    keepSingle: true,
    onDismiss: async (byUser) => {
      if (byUser) (await import('./vomo_first_gift_pack_alter')).offerFirstGiftPack()
    },
  })
}

/**
 * Loads what the gift panel of a room shows first, so that it opens quickly. Call the returned function to release the
 * data.
 */
export function prepareGiftPanel(roomId: string): Unsubscribe {
  const states = [
    tabGiftListProvider(),
    giftPageViewIndexProvider(),
    meWallerDataProvider(),
    roomOnlineUserCountProvider(roomId),
  ]
  const ends = states.map((state) => state.listen())
  void Promise.all([importWhenIdle(GiftPanel.load), tabGiftListProvider().future]).then(fetchPictures, () => {})
  return () => ends.forEach((end) => end())
}

function fetchPictures() {
  const page = giftListProvider().state.giftList[giftPageViewIndexProvider().state]
  for (const { icon } of page?.giftInfoDTOS ?? []) fetchPicture(icon, GIFT_SIZE)
}
