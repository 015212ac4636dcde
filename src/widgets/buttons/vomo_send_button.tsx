import { tr } from '#/utils/translate'
import { AssetGenImage, preloadAsset } from '#/widgets/asset_gen_image'

const picture = 'assets/images/ic_fill_send.webp'
// Comes with the code: the button first shows with the first letter, maybe without a network.
preloadAsset(picture)

/** Stands beside the field that one writes a message in. The phone's keyboard stays open. */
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
