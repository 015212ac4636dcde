import { tr } from '#/utils/translate'
import { AssetGenImage, preloadAsset } from '#/widgets/asset_gen_image'

const picture = 'assets/images/ic_fill_send.webp'
// Loads the picture early: the button first appears when the user types, and there may be no network by then.
preloadAsset(picture)

/** Send button beside a message field. A tap leaves the focus in the field, so the phone's keyboard stays open. */
export const VomoSendButton = ({ onClick }: { onClick: () => void }) => (
  <button
    aria-label={tr('Send')}
    className="ms-16 flex h-44 w-56 shrink-0 items-center justify-center rounded-w-12 bg-linear-to-tr from-main-deep to-main-primary active:opacity-80"
    onMouseDown={(event) => event.preventDefault()}
    onClick={onClick}
  >
    <AssetGenImage src={picture} className="size-24" matchTextDirection />
  </button>
)
