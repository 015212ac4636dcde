import type { ReactNode } from 'react'
import type { AssetImage } from '#/gen/assets'
import { overlay } from '#/overlay/overlay'
import { openOutside } from '#/pages/browser/app_links'
import { conversationListProvider, isSystem } from '#/services/im/conversation_list'
import { tr } from '#/utils/translate'
import { AssetGenImage } from '#/widgets/asset_gen_image'
import { copyText } from '#/widgets/copy_text'
import { VomoDialogIcon } from '#/widgets/dialogs/vomo_dialog_icon'
import { Loaded } from '#/widgets/list_view/loaded'
import { VomoAvatarWidget } from '#/widgets/user/vomo_avatar'
import { type ShareTarget, VomoShareConfirmAlterWidget } from './vomo_share_alter'
import { invitationLink, RoomShareInvitationWidget, useKnown } from './vomo_share_invitation'

/** The ways to tell others of the room that the user is in. */
export const VomoRoomShareChannelWidget = {
  show: (): void =>
    void overlay.show((close) => <Channels close={close} />, {
      tag: 'shareChannel',
      alignment: 'bottom',
      maskColor: 'transparent',
    }),
}

/** How many of the recent chats stand here. All others are behind "Friends". */
const RECENT = 10
const row = 'flex gap-8 overflow-x-auto px-16 pb-16 [scrollbar-width:none]'

const Channels = ({ close }: { close: () => void }) => (
  <div className="w-full rounded-t-w-24 bg-white pb-safe text-black/90 shadow-[0_0_calc(48*var(--w))_#0008]">
    <VomoDialogIcon className="mt-6 mb-6 w-32 bg-black/10" />
    <h2 className="flex h-42 items-center justify-center font-semibold sp-16">{tr('Share to your firends')}</h2>
    <div className={`h-108 pt-12 ${row}`}>
      <Loaded
        of={conversationListProvider()}
        part={(chats) => chats.filter((chat) => !isSystem(chat) && Number(chat.userID) > 0).slice(0, RECENT)}
        loading={<i />}
        empty={<p className="m-auto text-black/60 sp-13">{tr("There's nothing here.")}</p>}
      >
        {(chats) =>
          chats.map(({ userID, showName = '', faceUrl }) => (
            <Recent key={userID} uid={Number(userID)} showName={showName} avatar={faceUrl} />
          ))
        }
      </Loaded>
    </div>
    <div className={`border-black/5 border-t pt-16 ${row}`}>
      <ShareChannelItemWidget
        title={tr('Friends')}
        image="assets/images/ic_share_channel_friends.webp"
        onTap={RoomShareInvitationWidget.show}
      />
      <ShareChannelItemWidget
        title={tr('Whatsapp')}
        image="assets/images/invite_whatsapp.webp"
        onTap={() =>
          openOutside(`https://wa.me/?text=${encodeURIComponent(invitationLink())}`, 'Please install whatsapp')
        }
      />
      <ShareChannelItemWidget
        title={tr('Via Link')}
        image="assets/images/invite_copylink.webp"
        onTap={() => copyText(invitationLink())}
      />
    </div>
    <button className="h-56 w-full border-black/5 border-t text-black/60 sp-16" onClick={close}>
      {tr('Cancel')}
    </button>
  </div>
)

function Recent(known: ShareTarget) {
  const user = useKnown(known)
  return (
    <Item title={user.showName} onTap={() => VomoShareConfirmAlterWidget.show(user, { type: 'room' })}>
      <VomoAvatarWidget avatar={user.avatar} gender={user.gender} size={56} />
    </Item>
  )
}

interface ItemProps {
  title: string
  onTap: () => void
}

const ShareChannelItemWidget = ({ image, ...item }: ItemProps & { image: AssetImage }) => (
  <Item {...item}>
    <AssetGenImage src={image} className="size-56 rounded-w-20" />
  </Item>
)

const Item = ({ title, onTap, children }: ItemProps & { children: ReactNode }) => (
  <button className="flex w-72 shrink-0 flex-col items-center gap-8" onClick={onTap}>
    {children}
    <span dir="auto" className="max-w-full truncate sp-12">
      {title}
    </span>
  </button>
)
