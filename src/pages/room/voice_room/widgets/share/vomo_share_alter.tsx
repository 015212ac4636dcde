import { useRef } from 'react'
import { ImCustomMessageModel, ImCustomMessageType } from '#/model/common/im_custom_message'
import type { GamePartyModel } from '#/model/home/game_party'
import { overlay } from '#/overlay/overlay'
import { mayWriteTo } from '#/pages/p2p_chat/do_not_disturb'
import { p2PChatNewMsgListProvider } from '#/pages/p2p_chat/p2p_chat_new_msg_list'
import { P2PChatPage } from '#/pages/p2p_chat/p2p_chat_page'
import { router } from '#/router/app_router'
import { P2PChatPageRoute } from '#/router/routes'
import { ask } from '#/services/actions'
import { roomInfoDataProvider } from '#/services/room_manager/room_info_data'
import { roomManagerProvider } from '#/services/room_manager/room_manager'
import { useWatch } from '#/state/use_state_object'
import { reportFailure } from '#/utils/report_failure'
import { tr } from '#/utils/translate'
import { VomoSimpleDarkTextButton } from '#/widgets/buttons/vomo_simple_dark_text_button'
import { VomoSimpleLightTextButton } from '#/widgets/buttons/vomo_simple_light_text_button'
import { NetworkImageWidget } from '#/widgets/network_image'
import { PartyCover } from '#/widgets/party/party_cover'
import { VomoAvatarWidget } from '#/widgets/user/vomo_avatar'
import { showCenterToast } from '#/widgets/vomo_toast'

/** The user who receives an invitation. */
export interface ShareTarget {
  uid: number
  showName: string
  avatar: string | null | undefined
  gender?: number | null | undefined
}
/** Content of the invitation: the room that the user is in, or a party. */
type Shared = { type: 'room' } | { type: 'party'; partyModel: GamePartyModel }

const TAG = 'ShareConfirmAlterWidget'

/** Asks the user to confirm an invitation to a room or a party, and sends it as a private message. */
export const VomoShareConfirmAlterWidget = {
  show: (target: ShareTarget, shared: Shared): void =>
    void overlay.show((close) => <Confirmation target={target} shared={shared} close={close} />, {
      tag: TAG,
      clickMaskDismiss: false,
      backDismiss: false,
    }),
}

function Confirmation({ target, shared, close }: { target: ShareTarget; shared: Shared; close: () => void }) {
  const isSending = useRef(false)
  const confirm = async () => {
    if (isSending.current) return
    isSending.current = true
    await send(target.uid, shared).catch((error) => reportFailure('send_message_failed', `to ${target.uid}`, error))
    isSending.current = false
  }
  const button = 'h-48 w-115 rounded-w-24'
  return (
    <div className="flex max-h-9/10 w-295 flex-col overflow-y-auto rounded-w-16 bg-white p-24 text-black/90">
      <h2 className="text-center font-semibold sp-16">{tr('Share Room')}</h2>
      <div className="flex items-center gap-12 py-16">
        <VomoAvatarWidget avatar={target.avatar} gender={target.gender} size={40} />
        <span dir="auto" className="truncate font-medium sp-14">
          {target.showName}
        </span>
      </div>
      {shared.type === 'party' ? <Party party={shared.partyModel} /> : <Room />}
      <div className="flex justify-between pt-24">
        <VomoSimpleLightTextButton className={`bg-widget-background text-black/60 ${button}`} onClick={close}>
          {tr('Cancel')}
        </VomoSimpleLightTextButton>
        <VomoSimpleDarkTextButton className={`bg-main-deep font-medium text-white ${button}`} onClick={confirm}>
          {tr('Confirm')}
        </VomoSimpleDarkTextButton>
      </div>
    </div>
  )
}

const currentRoom = () => roomInfoDataProvider(roomManagerProvider().currentRoomID)

function Room() {
  const room = useWatch(currentRoom()).value?.detailInfo
  return (
    <div className="flex gap-12 rounded-w-12 bg-widget-background p-12">
      <NetworkImageWidget src={room?.avatar} size={56} className="rounded-w-10" />
      <div className="flex min-w-0 flex-col justify-between py-4">
        <b dir="auto" className="truncate font-semibold sp-14">
          {room?.title}
        </b>
        <span className="text-black/60 sp-12">{room?.roomNo}</span>
      </div>
    </div>
  )
}

const Party = ({ party }: { party: GamePartyModel }) => (
  <>
    <PartyCover party={party} className="h-143 w-full shrink-0 rounded-w-12 sp-10" />
    <p dir="auto" className="mt-8 line-clamp-2 sp-14">
      {party.topic}
    </p>
  </>
)

/**
 * Creates the message with the room or the party. The room's password is removed, so that nobody learns it from there.
 * Returns undefined if the room can't be loaded.
 */
async function cardOf(shared: Shared): Promise<ImCustomMessageModel | undefined> {
  if (shared.type === 'party') return ImCustomMessageModel.of(ImCustomMessageType.shareParty, shared.partyModel)
  const room = (await ask(currentRoom().ensureLoaded()))?.detailInfo
  return room && ImCustomMessageModel.of(ImCustomMessageType.shareRoom, room.copyWith({ roomPasswd: '' }))
}

/**
 * Sends the invitation and closes the dialogs. They stay open if the receiver doesn't accept messages, if that can't be
 * checked, or if the server rejects the message. If sending fails otherwise, the chat opens with the failed message.
 */
async function send(uid: number, shared: Shared): Promise<void> {
  if (!(await mayWriteTo(uid, { friendsAlways: false }))) return
  const card = await cardOf(shared)
  if (!card) return
  const sending = p2PChatNewMsgListProvider(`${uid}`).sendCustomMessage(card, tr('Share Party'))
  const message = await overlay.loadingWhile(sending, undefined, 'action').catch(() => ({ status: 'sending' }))
  if (!message || !overlay.isShowing(TAG)) return // rejected, or the dialog was closed with its page
  overlay.dismissAll()
  if (shared.type === 'room') void P2PChatPage.show(`${uid}`)
  else if (message.status === 'sent') showCenterToast(tr('Invite sent'))
  // The chat shows whether the message was sent, and can send it again.
  else void router.push(P2PChatPageRoute({ targetUID: `${uid}`, isOnRoom: false }))
}
