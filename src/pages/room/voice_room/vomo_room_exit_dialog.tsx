import type { AssetImage } from '#/gen/assets'
import { type Close, type OpenDialog, overlay } from '#/overlay/overlay'
import { tr } from '#/utils/translate'
import { AssetGenImage } from '#/widgets/asset_gen_image'

type ExitChoice = 'keep' | 'exit'

/**
 * Asks the user whether to leave the room (`exit`), or to close only its page and stay connected (`keep`). Resolves to
 * undefined if they close the dialog without a choice.
 */
export const askKeepOrExit = (): OpenDialog<ExitChoice> =>
  overlay.show<ExitChoice>((close) => <VomoRoomExitDialog close={close} />, {
    tag: 'RoomExitDialog',
    keepSingle: true,
    maskColor: 'rgb(26 26 26 / 70%)',
    animation: 'fade',
    label: tr('Leave the room'),
  })

const VomoRoomExitDialog = ({ close }: { close: Close<ExitChoice> }) => (
  <div className="pointer-events-none flex flex-col gap-100 text-white sp-12">
    <Choice text={tr('Keep')} picture="assets/images/room_exit_minimize.webp" onTap={() => close('keep')} />
    <Choice text={tr('Exit')} picture="assets/images/room_exit_close.webp" onTap={() => close('exit')} />
  </div>
)

const Choice = ({ text, picture, onTap }: { text: string; picture: AssetImage; onTap: () => void }) => (
  <button
    className="pointer-events-auto flex w-82 flex-col items-center gap-8 transition-transform active:scale-95"
    onClick={onTap}
  >
    <AssetGenImage src={picture} className="w-full" />
    {text}
  </button>
)
