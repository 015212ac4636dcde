import { overlay } from '#/overlay/overlay'
import { tr } from '#/utils/translate'
import { AssetGenImage } from '#/widgets/asset_gen_image'
import { VomoIconButton } from '#/widgets/buttons/vomo_icon_button'

/** Tells the user that the voice connection to the room has failed. They can reconnect or leave the room. */
export const showVomoNetworkDialog = (leave: () => void, reconnect: () => void) =>
  overlay.show(
    (close) => {
      const closeAnd = (action: () => void) => () => {
        close()
        action()
      }
      return (
        <div className="relative flex w-300 flex-col items-center gap-11 rounded-w-16 bg-white px-16 pt-51 pb-24 text-center font-bold sp-16">
          <VomoIconButton
            icon="assets/images/icon_close.webp"
            label={tr('Close')}
            className="absolute end-12 top-12 size-28"
            onClick={() => close()}
          />
          <AssetGenImage src="assets/images/app_network_error2.webp" className="h-121 w-201" />
          <p className="text-[#333]">
            {tr('Network Interrupted.')}
            <br />
            {tr('Please Re-enter.')}
          </p>
          <button className="h-40 w-252 rounded-w-30 bg-main-primary text-white" onClick={closeAnd(reconnect)}>
            {tr('Reconnect')}
          </button>
          <button className="h-40 w-252 rounded-w-30 bg-main-gray text-[#999]" onClick={closeAnd(leave)}>
            {tr('Leave the room')}
          </button>
        </div>
      )
    },
    { clickMaskDismiss: false, animation: 'fade', anyPage: true, label: tr('Network Interrupted.') },
  )
