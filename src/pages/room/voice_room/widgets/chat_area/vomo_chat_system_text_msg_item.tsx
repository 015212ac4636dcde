import type { ReactNode } from 'react'
import { AristocracyEnterRoomModel, WelcomeContent } from '#/model/room/chat_notices'
import { UserRoomIdentity } from '#/model/room/room_info'
import { RoomClearnModel } from '#/model/room/room_push'
import { act } from '#/services/actions'
import { RoomApi } from '#/services/api/room_api'
import { roomMicDataListProvider } from '#/services/room_manager/mic_area/room_mic_data_list'
import { roomIdentifyProvider } from '#/services/room_manager/room_identify'
import { useWatch } from '#/state/use_state_object'
import { GlobalTextDecoration, trName } from '#/utils/global_text_decoration'
import { parseLink } from '#/utils/links/link_handle'
import { openUser } from '#/utils/links/open_user'
import { type Text, tr } from '#/utils/translate'
import { AssetGenImage } from '#/widgets/asset_gen_image'
import { VomoNetworkImage } from '#/widgets/network_image'
import { HtmlText } from '#/widgets/text/html_text'
import { VomoChatBubble } from '#/widgets/vomo_chat_bubble'
import { showCenterToast } from '#/widgets/vomo_toast'
import type { ChatItemProps } from './chat_items'
import { VomoChatTextMsgItem } from './vomo_chat_text_msg_item'

/** The `eventId` of the notice that a PK (a contest for gifts) has ended. */
const PK = 1
/** The `eventId` of the notice that a user with a noble title has entered. */
const ENTRANCE = 2

/** Chat message from the server. If it has a sender, it is shown as a message of that user. */
export const VomoChatSystemTextMsgItem = (props: ChatItemProps) =>
  props.message.from ? <VomoChatTextMsgItem {...props} /> : <Notice {...props} />

function Notice({ roomId, message: { msg, eventId, data } }: ChatItemProps) {
  if (!/^<p>.*<\/p>$/s.test(msg))
    return (
      <Card isBare={eventId === ENTRANCE}>
        <p dir="auto" className="whitespace-pre-line text-main-light">
          {msg}
        </p>
      </Card>
    )
  const text = <HtmlText html={msg} onLink={openCard} />
  const readData = () => (typeof data === 'string' ? JSON.parse(data) : data)
  if (eventId === PK) {
    const view = async () => {
      const pkId = readData()?.pkId
      if (pkId)
        await (await import('#/pages/room/voice_room/widgets/pk/show_pk_result')).showPkResult(roomId, `${pkId}`)
    }
    return (
      <Card>
        <div className="grow">
          {text}
          <button className="reach mt-8 h-24 min-w-50 rounded-full bg-[#15d19a] px-8 text-white sp-11" onClick={view}>
            {tr('View')}
          </button>
        </div>
      </Card>
    )
  }
  if (eventId !== ENTRANCE) return <Card>{text}</Card>
  const noble = AristocracyEnterRoomModel.fromJson(readData())
  return (
    <Card isBare>
      <VomoChatBubble picture={noble.backgroundUrl}>
        <div className="flex items-center gap-8">
          <VomoNetworkImage src={noble.iconUrl} size={20} fit="contain" error={null} />
          <p className="grow bg-linear-to-r from-gold to-gold-light bg-clip-text font-medium text-transparent">
            {trName(noble.textMap)}
          </p>
          <Greetings roomId={roomId} uid={noble.uid} size="size-40" />
        </div>
        {text}
      </VomoChatBubble>
    </Card>
  )
}

/** Chat message: a user has entered, maybe because they followed another user into the room. */
export function VomoEnterRoomMsaItem({ roomId, message: { from, msg, eventId } }: ChatItemProps) {
  const content = WelcomeContent.fromJson(JSON.parse(msg))
  const { arFollowedDesc, enFollowedDesc, trFollowedDesc, idFollowedDesc } = content
  const { arEnterRoomDesc, enEnterRoomDesc, trEnterRoomDesc, idEnterRoomDesc } = content
  return (
    <Card isBare={eventId === ENTRANCE}>
      <p className="text-white">
        <Nick onTap={() => from && openUser(from.uid)}>{from?.nick}</Nick>{' '}
        {content.followFlag && (
          <>
            {GlobalTextDecoration.toggle(arFollowedDesc, enFollowedDesc, { tr: trFollowedDesc, id: idFollowedDesc })}{' '}
            <Nick onTap={() => openCard(content.followHomeUrl ?? '')}>{content.followNick}</Nick>{' '}
          </>
        )}
        {GlobalTextDecoration.toggle(arEnterRoomDesc, enEnterRoomDesc, { tr: trEnterRoomDesc, id: idEnterRoomDesc })}
      </p>
      <Greetings roomId={roomId} uid={from?.uid} size="size-20" />
    </Card>
  )
}

const roles: Partial<Record<UserRoomIdentity, Text>> = { ROOM_OWNER: 'Owner', ROOM_MANAGER: 'Admin' }

/** Chat message: the owner or an admin has cleared the chat. */
export function ChatSystemClearMsgItem({ message }: ChatItemProps) {
  const { identity, uid, nick } = RoomClearnModel.fromJson(JSON.parse(message.msg))
  return (
    <Card>
      <p>
        {roles[identity] && tr(roles[identity])} <Nick onTap={() => openUser(uid)}>{nick}</Nick>{' '}
        {tr('has cleared the roomchat history')}
      </p>
    </Card>
  )
}

const Card = ({ isBare = false, children }: { isBare?: boolean; children: ReactNode }) => (
  <div
    className={`mx-16 mb-10 flex items-center gap-8 wrap-anywhere rounded-w-12 text-white/90 sp-12 ${isBare ? '' : 'bg-white/10 p-10'}`}
  >
    {children}
  </div>
)

const Nick = ({ onTap, children }: { onTap: () => void; children: string | null | undefined }) => (
  <button className="text-main-primary" onClick={onTap}>
    <bdi>{children}</bdi>
  </button>
)

/** Opens the profile card of the user that a link in a notice refers to. Other links are ignored. */
function openCard(link: string) {
  const query = parseLink(link)?.searchParams
  const uid = Number(query?.get('uid'))
  if (query?.get('action') === '1' && uid > 0) void openUser(uid)
}

interface GreetingsProps {
  roomId: string
  uid: number | null | undefined
  size: string
}

/** Buttons to welcome a user who has just entered. The owner and admins can also invite them to a seat. */
function Greetings({ roomId, uid, size }: GreetingsProps) {
  const { value: identity = UserRoomIdentity.audience } = useWatch(roomIdentifyProvider(roomId))
  const language = GlobalTextDecoration.isRightToLeft ? 'ar' : 'en'
  return (
    <div className="flex shrink-0 gap-12">
      {uid && identity !== UserRoomIdentity.audience && (
        <button aria-label={tr('Invite to mic')} className="reach" onClick={() => inviteToMic(roomId, uid)}>
          <AssetGenImage src="assets/images/ic_enter_room_upMic.webp" className={size} />
        </button>
      )}
      <button
        aria-label={tr('Welcome')}
        className="reach"
        onClick={() => void act(`welcome ${uid}`, [language, roomId], RoomApi.sendWebCome)}
      >
        <AssetGenImage src="assets/images/ic_enter_room_welcome.webp" className={size} />
      </button>
    </div>
  )
}

async function inviteToMic(roomId: string, uid: number) {
  if (roomMicDataListProvider(roomId).findMicById(uid)) showCenterToast(tr('The user is already in the microphone'))
  else await act(`invite ${uid}`, [roomId, uid], RoomApi.inviteUpMic, { done: tr('Invite sent') })
}
