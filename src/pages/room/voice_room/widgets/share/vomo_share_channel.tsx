import type { AssetImage } from '#/gen/assets'
import { overlay } from '#/overlay/overlay'
import { tr } from '#/utils/translate'
import { AssetGenImage } from '#/widgets/asset_gen_image'
import { VomoDialogIcon } from '#/widgets/dialogs/vomo_dialog_icon'
import { RoomShareInvitationWidget } from './vomo_share_invitation'

/** A sheet with the ways to invite others to the room that the user is in. */
export const VomoRoomShareChannelWidget = {
  show: (): void =>
    void overlay.show((close) => <Channels close={close} />, {
      tag: 'shareChannel',
      alignment: 'bottom',
      maskColor: 'transparent',
    }),
}

const Channels = ({ close }: { close: () => void }) => (
  <div className="w-full rounded-t-w-24 bg-white pb-safe text-black/90 shadow-[0_0_calc(48*var(--w))_#0008]">
    <VomoDialogIcon className="mt-6 mb-6 w-32 bg-black/10" />
    <h2 className="flex h-42 items-center justify-center font-semibold sp-16">{tr('Share to your firends')}</h2>
    <div className="mt-18 mb-24 flex h-88 gap-10 overflow-x-auto ps-16">
      <ShareChannelItemWidget
        title={tr('Friends')}
        image="assets/images/ic_share_channel_friends.webp"
        onTap={RoomShareInvitationWidget.show}
      />
    </div>
    <button className="h-56 w-full border-black/5 border-t text-black/60 sp-16" onClick={close}>
      {tr('Cancel')}
    </button>
  </div>
)

interface ItemProps {
  title: string
  image: AssetImage
  onTap: () => void
}

const ShareChannelItemWidget = ({ title, image, onTap }: ItemProps) => (
  <button className="flex w-80 shrink-0 flex-col items-center gap-8" onClick={onTap}>
    <AssetGenImage src={image} className="size-56 rounded-w-20" />
    <span className="max-w-full truncate sp-12">{title}</span>
  </button>
)
