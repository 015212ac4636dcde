import { useState } from 'react'
import { envProvider } from '../../../../../config/env'
import { overlay } from '../../../../../overlay/overlay'
import { clipboard } from '../../../../../platform/clipboard'
import { share } from '../../../../../platform/share'
import { meFriendDataListProvider } from '../../../../../services/state_manager/friends'
import { userInfoProvider } from '../../../../../services/state_manager/user_info'
import { useWatch } from '../../../../../state/use_state_object'
import { CommonUtils } from '../../../../../utils/common_utils'
import { tr, translation } from '../../../../../utils/translate'
import { AssetGenImage } from '../../../../../widgets/asset_gen_image'
import { conversationListProvider, systemAccounts } from '../../../../../widgets/chat/conversation_list'
import { TabBar } from '../../../../../widgets/tab_bar'
import { TabPager } from '../../../../../widgets/tab_pager'
import { VomoAvatarWidget } from '../../../../../widgets/vomo_avatar'
import { VomoDialogIcon } from '../../../../../widgets/vomo_dialog_icon'
import { VomoNothingWidget } from '../../../../../widgets/vomo_nothing_widget'
import { SearchBarWidget } from '../../../../../widgets/vomo_search_bar_widget'
import { showCenterToast } from '../../../../../widgets/vomo_toast'

/** Has the user choose whom a moment is addressed to. Gives the user's id. */
export const VomoDynamicShareInvitationWidget = {
  show: () =>
    overlay.show<number>((close) => <ShareInvitationSheet onPick={close} />, {
      tag: 'shareInvitation',
      alignment: 'bottom',
      maskColor: 'transparent',
      backDismiss: false,
    }),
}

/** People one knows: those of the recent chats, and friends. */
function ShareInvitationSheet({ onPick }: { onPick: (uid: number) => void }) {
  const [tab, setTab] = useState(0)
  const [searchText, search] = useState('')
  return (
    <div className="flex h-[calc(100cqh-132*var(--w))] w-full flex-col rounded-t-w-24 bg-black/90 pb-safe text-white backdrop-blur-lg">
      <VomoDialogIcon className="mt-8 w-32 bg-white/10" />
      <h2 className="py-12 text-center font-semibold sp-16">{tr('Invitation')}</h2>
      <button className="mb-8 flex h-56 shrink-0 items-center gap-12 px-16 sp-14" onClick={inviteByLink}>
        <AssetGenImage src="assets/images/ic_share_people.webp" className="size-36" />
        <span className="grow text-start">{tr('Invite your friends')}</span>
        <AssetGenImage src="assets/images/icon_arrow_white.webp" className="size-16" matchTextDirection />
      </button>
      <SearchBarWidget hint={tr('Search user name/ID')} onSubmitted={(text) => search(text.trim())} />
      <TabBar
        tabs={[tr('Recent Chats'), tr('Friends')]}
        index={tab}
        onIndexChange={setTab}
        className="h-44 px-8"
        tabClassName="h-full px-12 text-white/60 sp-14 aria-selected:font-semibold aria-selected:text-white"
        mark="mb-6 h-3 w-15 rounded-full bg-white"
      />
      <TabPager index={tab} onIndexChange={setTab}>
        <ShareInvitationChatPage searchText={searchText} onPick={onPick} />
        <ShareInvitationFriendPage searchText={searchText} onPick={onPick} />
      </TabPager>
    </div>
  )
}

async function inviteByLink() {
  const link = CommonUtils.changeToURL(envProvider().state.shareUrl, { language: translation.state.language })
  await clipboard.copy(link)
  showCenterToast(tr('Copy Success'))
  await share.text(link)
}

interface Props {
  searchText: string
  onPick: (uid: number) => void
}

const list = 'flex min-h-0 grow flex-col overflow-y-auto'
const nothing = (
  <div className="m-auto">
    <VomoNothingWidget />
  </div>
)

function ShareInvitationChatPage({ searchText, onPick }: Props) {
  const conversations = conversationListProvider()
  useWatch(conversations)
  const found = conversations.search(searchText).filter(({ userID }) => !systemAccounts.includes(userID))
  return (
    <div className={list}>
      {found.length
        ? found.map(({ userID, showName = '', faceUrl }) => (
            <Chat key={userID} uid={Number(userID)} name={showName} avatar={faceUrl} onPick={onPick} />
          ))
        : nothing}
    </div>
  )
}

/** The profile knows better than the conversation who somebody is. */
function Chat({
  uid,
  name,
  avatar,
  onPick,
}: Omit<CellProps, 'number' | 'onTap'> & { uid: number; onPick: Props['onPick'] }) {
  const user = useWatch(userInfoProvider(uid)).value?.userBaseInfo
  return (
    <ShareInvitationCell
      name={user?.nick ?? name}
      avatar={user?.avatar ?? avatar}
      gender={user?.gender}
      number={uid}
      onTap={() => onPick(uid)}
    />
  )
}

function ShareInvitationFriendPage({ searchText, onPick }: Props) {
  const { value: friends } = useWatch(meFriendDataListProvider(searchText))
  return (
    <div className={list}>
      {friends?.length
        ? friends.map(({ uid, nick, avatar, gender, userNo }) => (
            <ShareInvitationCell
              key={uid}
              name={nick}
              avatar={avatar}
              gender={gender}
              number={userNo}
              onTap={() => onPick(uid)}
            />
          ))
        : nothing}
    </div>
  )
}

interface CellProps {
  name: string
  avatar: string | null | undefined
  gender?: number | null | undefined
  /** What stands after "ID". */
  number: number | null
  onTap: () => void
}

const ShareInvitationCell = ({ name, avatar, gender, number, onTap }: CellProps) => (
  <button className="flex h-72 w-full shrink-0 items-center gap-12 px-16 text-start" onClick={onTap}>
    <VomoAvatarWidget avatar={avatar} gender={gender} size={56} />
    <span className="min-w-0">
      <span dir="auto" className="block truncate font-semibold sp-15">
        {name}
      </span>
      <span className="block text-white/60 sp-12">
        ID: <bdi>{number}</bdi>
      </span>
    </span>
  </button>
)
