import { overlay } from '../../../../../overlay/overlay'
import { lazyPage } from '../../../../../router/lazy_page'

const FirstGiftPack = lazyPage(async () => (await import('./first_gift_pack')).FirstGiftPack)

/** Offers what a first recharge brings more with. */
export const VomoFirstGiftPackAlter = {
  show: () => overlay.show(<FirstGiftPack />, { alignment: 'bottom', backDismiss: false, tag: 'first_gift_pack' }),
}
