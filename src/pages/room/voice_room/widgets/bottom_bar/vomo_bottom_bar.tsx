import { type ComponentType, useEffect, useState } from 'react'
import { VomoChatDialog } from '#/pages/room/voice_room/widgets/chat_area/vomo_chat_dialog'
import { roomScreenSilentProvider } from '#/services/room_manager/chat_area/room_screen_silent'
import { comboButtonProvider } from '#/services/room_manager/combo/combo_button'
import { goldenRoomProvider } from '#/services/room_manager/golden_room'
import {
  microphoneStatusProvider,
  roomMicDataListProvider,
  selfOnMicStatusProvider,
} from '#/services/room_manager/mic_area/room_mic_data_list'
import { useWatch } from '#/state/use_state_object'
import { tr } from '#/utils/translate'
import { prepareGiftPanel, showGiftPanel } from '#/widgets/gift_panel/show_gift_panel'
import { TapLimit } from '#/widgets/tap'
import { showCenterToast, showToast } from '#/widgets/vomo_toast'
import { BottomBarButton } from './bottom_bar_button'
import { VomoLuckyGiftButton } from './vomo_lucky_gift_button'
import { VomoMoreButton } from './vomo_more_button'
import { VomoPrivateMessagesButton } from './vomo_private_messages_button'

interface Props {
  roomId: string
}

/** The buttons of the bottom bar, from start to end. */
const buttons: Record<string, ComponentType<Props> | undefined> = {
  chat: ChatButton,
  faces: FacesButton,
  microphone: MicrophoneButton,
  gifts: GiftsButton,
  privateMessages: VomoPrivateMessagesButton,
  luckyGift: VomoLuckyGiftButton,
  tools: VomoMoreButton,
}

/** The bar at the bottom of the room, with the buttons for chat, microphone, gifts and more. */
export const VomoBottomBar = ({ roomId }: Props) => (
  <div className="flex h-52 shrink-0 items-center justify-between gap-15 px-16">
    {Object.entries(buttons).map(([name, Button]) => Button && <Button key={name} roomId={roomId} />)}
  </div>
)

/**
 * Opens the chat sheet. Looks like a text field, but shrinks to a round button while the user is on a seat, since the
 * microphone button needs space then.
 */
function ChatButton({ roomId }: Props) {
  const isOnMic = useWatch(selfOnMicStatusProvider(roomId), ({ value }) => value)
  const isSilent = useWatch(roomScreenSilentProvider(roomId)) > 0
  const isGolden = useWatch(goldenRoomProvider(roomId))
  if (isOnMic)
    return (
      <BottomBarButton
        roomId={roomId}
        aria-label={isSilent ? tr('Silence') : tr('Say hi')}
        picture={isSilent ? 'assets/images/ic_user_card_silence_white.webp' : 'assets/images/ic_room_msg.webp'}
        golden={isSilent ? 'assets/images/ic_user_card_silence_yellow.webp' : 'assets/images/ic_room_msg_yellow.webp'}
        onClick={() => VomoChatDialog.show(roomId)}
      />
    )
  const color = isGolden ? 'text-[#ffeb99]' : isSilent ? 'text-white/30' : 'text-white/60'
  return (
    <button
      className={`h-36 min-w-0 grow truncate rounded-full bg-white/10 px-10 text-start sp-12 active:bg-white/15 ${color}`}
      onClick={() => VomoChatDialog.show(roomId)}
    >
      {isSilent ? tr('Silence') : tr('Say hi')}
    </button>
  )
}

function FacesButton({ roomId }: Props) {
  return (
    <BottomBarButton
      roomId={roomId}
      aria-label={tr('Faces')}
      picture="assets/images/ic_room_big_face.webp"
      golden="assets/images/ic_room_big_face_yellow.webp"
      onClick={() => VomoChatDialog.show(roomId, { firstShowEmoji: true })}
    />
  )
}

/**
 * Mutes and unmutes the user. Hidden unless they are on a seat. While the microphone doesn't work, for example during a
 * phone call, the user is shown as muted, and a tap shows a toast about that. Frequent taps can't unmute, but they can
 * always mute.
 */
function MicrophoneButton({ roomId }: Props) {
  const isOnMic = useWatch(selfOnMicStatusProvider(roomId), ({ value }) => value)
  const status = useWatch(microphoneStatusProvider(roomId))
  const isMuted = status !== 'open'
  const [limit] = useState(() => new TapLimit(2, 3000))
  if (!isOnMic) return null

  const toggle = async () => {
    const seats = roomMicDataListProvider(roomId)
    if (status === 'broken') {
      if (await seats.maySpeak()) showCenterToast(tr("The microphone isn't available now"))
    } else if (limit.canClick() || !isMuted) await seats.muteMyself(!isMuted)
    else showToast(tr('Too many operations, please try again later.'))
  }
  return (
    <BottomBarButton
      roomId={roomId}
      aria-label={isMuted ? tr('Unmute the Mic') : tr('Mute the Mic')}
      picture={isMuted ? 'assets/images/ic_room_mic_off.webp' : 'assets/images/ic_room_mic_on.webp'}
      golden={isMuted ? 'assets/images/ic_room_mic_off_yellow.webp' : 'assets/images/ic_room_mic_on_yellow.webp'}
      onClick={toggle}
    />
  )
}

function GiftsButton({ roomId }: Props) {
  useEffect(() => prepareGiftPanel(roomId), [roomId])
  const open = () => {
    comboButtonProvider(roomId).dismiss()
    showGiftPanel({ roomId })
  }
  return (
    <BottomBarButton
      roomId={roomId}
      aria-label={tr('Gifts')}
      picture="assets/images/ic_room_gift.webp"
      golden="assets/images/ic_room_gift_yellow.webp"
      onClick={open}
    />
  )
}
