import { overlay } from '#/overlay/overlay'
import { tr } from '#/utils/translate'
import { AssetGenImage } from '#/widgets/asset_gen_image'
import { VomoIconButton } from '#/widgets/buttons/vomo_icon_button'

interface Props {
  /** Name of the lowest noble title that may send the emoji. */
  grade: string
  /** Opens the page where the user can buy the title. */
  onOpen: () => void
  close: () => void
}

/** Tells the user which noble title an emoji needs, with a button to buy the title. */
export const VomoAristocracyEmojiDialog = {
  show: (onOpen: () => void, grade: string) =>
    overlay.show((close) => <Card grade={grade} onOpen={onOpen} close={close} />, {
      clickMaskDismiss: false,
    }),
}

const Card = ({ grade, onOpen, close }: Props) => (
  <div className="relative flex w-295 flex-col items-center rounded-w-24 bg-white p-24 text-center">
    <VomoIconButton
      icon="assets/images/ic_outline_close.webp"
      label={tr('Close')}
      className="absolute end-8 top-8 size-24 opacity-30"
      onClick={close}
    />
    <h2 className="font-semibold text-black/90 sp-16">{tr('Unable to send this emoticon')}</h2>
    <AssetGenImage src="assets/images/aristocracy_icon.webp" className="my-12 h-90 w-80" />
    <p className="text-black/60 sp-14">{tr('This sticker can be used by {} or above nobles', grade)}</p>
    <button
      className="mt-24 h-48 w-full shrink-0 rounded-full bg-golden px-16 font-medium text-on-gold leading-tight"
      onClick={() => {
        onOpen()
        close()
      }}
    >
      {tr('Immediately open the noble')}
    </button>
  </div>
)
