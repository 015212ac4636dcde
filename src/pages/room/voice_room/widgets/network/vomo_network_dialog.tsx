/*
 * Builds a pop-up with two choices and passes each on to a callback of the caller, which does the
 * actual reconnecting or leaving.
 */
import { tr } from '../../../../../utils/translate'
import { AssetGenImage } from '../../../../../widgets/asset_gen_image'
import { VomoMessagePopUp } from '../../../../../widgets/vomo_message_popup'

/** Tells that the room's voice can't be reached. */
export const showVomoNetworkDialog = (leave: () => void, reconnect: () => void) =>
  VomoMessagePopUp.show(tr('Network Interrupted.'), 'column', {
    message: tr('Please Re-enter.'),
    attachWidget: <AssetGenImage src="assets/images/app_network_error2.webp" className="mx-auto h-121 w-201" />,
    confirmTitle: tr('Reconnect'),
    cancelTitle: tr('Leave the room'),
    showCloseButton: true,
    anyPage: true,
    onConfirmPressed(close) {
      // Closing comes first in both handlers, so anything that the callback shows or opens comes
      // after it.
      close()
      reconnect()
    },
    onCancelPressed(close) {
      close()
      leave()
    },
  })
