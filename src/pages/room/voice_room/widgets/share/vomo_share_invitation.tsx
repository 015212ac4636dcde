import { type ReactNode, useState } from 'react'
import { envProvider } from '#/config/env'
import { UNKNOWN } from '#/extension/ex_int'
import type { GamePartyModel } from '#/model/home/game_party'
import { type Close, type OpenDialog, overlay } from '#/overlay/overlay'
import { share } from '#/platform/share'
import { conversationListProvider, isSystem } from '#/services/im/conversation_list'
import { meFriendDataListProvider } from '#/services/state_manager/people/friends'
import { userInfoProvider } from '#/services/state_manager/people/user_info'
import { useWatch } from '#/state/use_state_object'
import { CommonUtils } from '#/utils/links/common_utils'
import { tr, translation } from '#/utils/translate'
import { AssetGenImage } from '#/widgets/asset_gen_image'
import { copyText } from '#/widgets/copy_text'
import { VomoDialogIcon } from '#/widgets/dialogs/vomo_dialog_icon'
import { Loaded } from '#/widgets/list_view/loaded'
import { Outlines } from '#/widgets/list_view/outlines'
import { VomoNothingWidget } from '#/widgets/list_view/vomo_nothing_widget'
import { TabBar } from '#/widgets/tab_bar'
import { TabPager } from '#/widgets/tab_pager'
import { SearchBarWidget } from '#/widgets/text/vomo_search_bar_widget'
import { VomoAvatarWidget } from '#/widgets/user/vomo_avatar'
import { type ShareTarget, VomoShareConfirmAlterWidget } from './vomo_share_alter'

const inSheet = <T,>(sheet: (close: Close<T>) => ReactNode): OpenDialog<T> =>
  overlay.show<T>(sheet, {
    tag: 'shareInvitation',
    alignment: 'bottom',
    maskColor: 'transparent',
  })

/**
 * Lets the user choose a friend or somebody from their recent chats, and invite them to the room that the user is in.
 */
export const RoomShareInvitationWidget = {
  show: (): void =>
    void inSheet(() => (
      <ShareInvitationSheet hasLink onPick={(user) => VomoShareConfirmAlterWidget.show(user, { type: 'room' })} />
    )),
}

/** Lets the user choose a friend or somebody from their recent chats, and invite them to a party. */
export const PartyShareInvitationWidget = {
  show: (partyModel: GamePartyModel): void =>
    void inSheet(() => (
      <ShareInvitationSheet onPick={(user) => VomoShareConfirmAlterWidget.show(user, { type: 'party', partyModel })} />
    )),
}

/**
 * Lets the user choose who a new post is for: a friend or somebody from their recent chats. Resolves to that person's
 * ID, or to undefined if the sheet is closed without a choice.
 */
export const VomoDynamicShareInvitationWidget = {
  show: (): OpenDialog<number> =>
    inSheet<number>((close) => <ShareInvitationSheet hasLink onPick={({ uid }) => close(uid)} />),
}

interface Props {
  onPick: (user: ShareTarget) => void
}

/** A sheet with recent chats and friends. The chosen person is passed to `onPick`. */
function ShareInvitationSheet({ hasLink = false, onPick }: Props & { hasLink?: boolean }) {
  const [tab, setTab] = useState(0)
  const [searchText, search] = useState('')
  return (
    <div className="flex h-[calc(100cqh-132*var(--w))] w-full flex-col rounded-t-w-24 bg-page pb-safe text-white shadow-[0_0_calc(48*var(--w))_black]">
      <VomoDialogIcon className="mt-8 w-32 bg-white/10" />
      <h2 className="py-12 text-center font-semibold sp-16">{tr('Invitation')}</h2>
      {hasLink && (
        <button className="mb-8 flex h-56 shrink-0 items-center gap-12 px-16 sp-14" onClick={inviteByLink}>
          <AssetGenImage src="assets/images/ic_share_people.webp" className="size-36" />
          <span className="grow text-start">{tr('Invite your friends')}</span>
          <AssetGenImage src="assets/images/icon_arrow_white.webp" className="size-16" matchTextDirection />
        </button>
      )}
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

/** Returns the link with which people who don't use the application yet can get it. */
const invitationLink = (): string =>
  CommonUtils.changeToURL(envProvider().state.shareUrl, { language: translation.state.language })

async function inviteByLink() {
  await copyText(invitationLink())
  await share.text(invitationLink())
}

interface PageProps extends Props {
  searchText: string
}

const list = 'flex min-h-0 grow flex-col overflow-y-auto'

function ShareInvitationChatPage({ searchText, onPick }: PageProps) {
  const conversations = conversationListProvider()
  return (
    <div className={list}>
      <Loaded
        of={conversations}
        part={() => conversations.search(searchText).filter((conversation) => !isSystem(conversation))}
        loading={<Outlines />}
        empty={<VomoNothingWidget />}
      >
        {(found) =>
          found.map(({ userID, showName = '', faceUrl }) =>
            Number.isNaN(Number(userID)) ? (
              <ShareInvitationCell key={userID} showName={showName} avatar={faceUrl} number={userID} />
            ) : (
              <Chat key={userID} uid={Number(userID)} showName={showName} avatar={faceUrl} onPick={onPick} />
            ),
          )
        }
      </Loaded>
    </div>
  )
}

/**
 * Returns the user's current profile data. Until it has loaded, returns those of the conversation, which may be
 * outdated.
 */
function useCurrentProfile({ uid, showName, avatar }: ShareTarget) {
  const user = useWatch(userInfoProvider(uid)).value?.userBaseInfo
  return {
    uid,
    showName: user?.nick ?? showName,
    avatar: user?.avatar ?? avatar,
    gender: user?.gender,
    userNo: user?.userNo,
  }
}

function Chat({ onPick, ...known }: ShareTarget & Props) {
  const { userNo = UNKNOWN, ...user } = useCurrentProfile(known)
  return <ShareInvitationCell {...user} number={userNo} onTap={() => onPick(user)} />
}

function ShareInvitationFriendPage({ searchText, onPick }: PageProps) {
  return (
    <div className={list}>
      <Loaded of={meFriendDataListProvider(searchText)} loading={<Outlines />} empty={<VomoNothingWidget />}>
        {(friends) =>
          friends.map(({ uid, nick, avatar, gender, userNo }) => {
            const user = { uid, showName: nick, avatar, gender }
            return <ShareInvitationCell key={uid} {...user} number={userNo} onTap={() => onPick(user)} />
          })
        }
      </Loaded>
    </div>
  )
}

interface CellProps extends Omit<ShareTarget, 'uid'> {
  /** The number shown after "ID:". */
  number: number | string | null
  onTap?: () => void
}

const ShareInvitationCell = ({ showName, avatar, gender, number, onTap }: CellProps) => (
  <button className="flex h-72 w-full shrink-0 items-center gap-12 px-16 text-start" disabled={!onTap} onClick={onTap}>
    <VomoAvatarWidget avatar={avatar} gender={gender} size={56} />
    <span className="min-w-0">
      <span dir="auto" className="block truncate font-semibold sp-15">
        {showName}
      </span>
      <bdi dir="ltr" className="block text-white/60 sp-12 rtl:text-end">
        ID: {number}
      </bdi>
    </span>
  </button>
)
