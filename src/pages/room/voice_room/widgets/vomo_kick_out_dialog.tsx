import { useState } from 'react'
import { overlay } from '#/overlay/overlay'
import { tr } from '#/utils/translate'
import { AssetGenImage } from '#/widgets/asset_gen_image'
import { VomoDialogConfirmButton } from '#/widgets/dialogs/vomo_dialog_confirm_button'

interface Props {
  /** Removes the user from the room, for a day or permanently. Resolves to whether that succeeded. */
  kickOut: (forGood: boolean) => Promise<boolean>
  close: () => void
}

/** Asks the owner or an admin to confirm that a user is removed from the room, either for a day or permanently. */
export const showKickoutRoom = (kickOut: Props['kickOut']) =>
  overlay.show((close) => <VomoKickOutDialog kickOut={kickOut} close={close} />, { label: tr('Kick out of Room') })

function VomoKickOutDialog({ kickOut, close }: Props) {
  const [forGood, setForGood] = useState(false)
  const confirm = async () => {
    if (await kickOut(forGood)) close()
  }
  return (
    <div className="flex w-295 flex-col items-center rounded-[16px] bg-white py-24 text-center">
      <h2 className="px-24 font-semibold text-black/90 sp-16">{tr('Kick out of Room')}</h2>
      <p className="px-24 pt-12 text-black/60 sp-14">
        {tr('Sure to kick this user out of room? He/She will not able to enter your room in 24h.')}
      </p>
      <button
        role="checkbox"
        aria-checked={forGood}
        className="flex items-center gap-6 px-24 py-16 text-black/60 sp-12"
        onClick={() => setForGood(!forGood)}
      >
        <AssetGenImage
          src={forGood ? 'assets/images/icon_selected.webp' : 'assets/images/ic_fill_unselected.webp'}
          className="size-16"
        />
        {tr('Block this user permanently')}
      </button>
      <div className="flex w-full justify-between px-24 pt-8 sp-14">
        <VomoDialogConfirmButton className="w-116 bg-main-gray text-black/60" onClick={close}>
          {tr('Cancel')}
        </VomoDialogConfirmButton>
        <VomoDialogConfirmButton
          className="w-116 bg-linear-to-tr from-main-deep to-main-primary text-white"
          onClick={confirm}
        >
          {tr('Confirm')}
        </VomoDialogConfirmButton>
      </div>
    </div>
  )
}
