import type { AssetImage } from '#/gen/assets'
import type { RoomMicModel } from '#/model/room/room_mic'
import { VomoQueueWidget } from '#/pages/room/voice_room/widgets/gift_effect/vomo_queue_widget'
import { goldenRoomProvider } from '#/services/room_manager/golden_room'
import { microphoneStatusProvider } from '#/services/room_manager/mic_area/room_mic_data_list'
import type { RoomMicSeatController } from '#/services/room_manager/mic_area/room_mic_seat_controller'
import { isMe } from '#/services/state_manager/authentication_state'
import { useWatch } from '#/state/use_state_object'
import { units } from '#/styles/units'
import { tr } from '#/utils/translate'
import { AssetGenImage } from '#/widgets/asset_gen_image'
import { VomoEffectPlayer } from '#/widgets/svga/vomo_effect_player'
import { VomoAvatarWidget } from '#/widgets/user/vomo_avatar'
import { VomoGameFaceWidget } from './vomo_game_face'
import { VomoMicRipple } from './vomo_mic_ripple'

interface Props {
  controller: RoomMicSeatController
  /** The seat's state as returned by `useSeat`. */
  seat: RoomMicModel
  /** Picture of a free seat. */
  free: AssetImage
  /** Size of the avatar or of the seat's picture, in units of 1/375 of the screen's width. */
  size: number
  /** Classes of the button around the avatar. It is larger, so that it is easy to tap. */
  className: string
  /** Classes for the icon that marks the seat as muted. */
  muteMark: string
}

/**
 * The user on a seat with their effects, or the picture of a free or locked seat. A tap shows the user's profile card,
 * or takes the free seat. The owner and admins can also mute or lock a free seat.
 */
export function VomoSeatFigure({ controller, seat, free, size, className, muteMark }: Props) {
  const { roomId, position } = controller
  const { roomUserBaseDto, isLock } = seat
  const isAwaited = useWatch(controller.running).includes('upMic')
  const isGolden = useWatch(goldenRoomProvider(roomId))
  const user = roomUserBaseDto?.userBase
  const ownMicrophone = useWatch(microphoneStatusProvider(roomId))
  const isMute = user && isMe(user.uid) ? ownMicrophone !== 'open' : seat.isMute
  const locked = isGolden ? 'assets/images/ic_mic_seat_locked_yellow.webp' : 'assets/images/ic_mic_seat_locked.webp'
  const signs = [user?.nick || tr('Seat {}', position + 1), isLock && tr('Locked'), isMute && tr('Muted')]
  return (
    <button
      data-seat={position}
      aria-label={signs.filter(Boolean).join(', ')}
      className={`group relative flex shrink-0 items-center justify-center ${className}`}
      onClick={() => controller.onMicTap(seat)}
    >
      <span
        className={`relative isolate transition-transform group-active:scale-95 ${isAwaited ? 'animate-pulse' : ''}`}
        style={{ width: units(size), height: units(size) }}
      >
        {!user && <AssetGenImage src={isLock ? locked : free} className="size-full" />}
        {user && !isMute && <VomoMicRipple user={user} />}
        {user && (
          <VomoAvatarWidget
            avatar={user.avatar}
            gender={user.gender}
            frame={user.avatarWidget}
            frameScale={1.3}
            size={size}
          />
        )}
        {isMute && <AssetGenImage src="assets/images/ic_mic_mute.webp" className={`absolute z-1 ${muteMark}`} />}
      </span>
      <SeatEffects of={controller} />
    </button>
  )
}

function SeatEffects({ of: { faceQueue, giftQueue } }: { of: RoomMicSeatController }) {
  const [face] = useWatch(faceQueue)
  return (
    <>
      {face && (
        <span
          key={face.id}
          className={`pointer-events-none absolute z-1 ${face.face.isLuckyNumber ? 'scale-[0.375]' : ''}`}
        >
          <VomoGameFaceWidget {...face} onComplete={() => faceQueue.remove(face)} />
        </span>
      )}
      <VomoQueueWidget queue={giftQueue}>
        {(gift) => (
          <VomoEffectPlayer
            src={gift.data}
            onComplete={() => giftQueue.removeTask(gift)}
            className="absolute inset-0 z-1"
          />
        )}
      </VomoQueueWidget>
    </>
  )
}
