import { toAbbreviationString } from '#/extension/ex_int'
import { DigitalCurrency } from '#/model/common/digital_currency'
import type { BaseUserInfo } from '#/model/me/base_user_info'
import { type RoomUserInfo, UserRoomIdentity } from '#/model/room/room_info'
import { goldenRoomProvider } from '#/services/room_manager/golden_room'
import { charmStatusProvider, digitalCurrencyControllerProvider } from '#/services/room_manager/mic_area/charm_status'
import { roomMicSeatControllerProvider } from '#/services/room_manager/mic_area/room_mic_seat_controller'
import { roomAdminListProvider } from '#/services/room_manager/room_audience'
import { useWatch } from '#/state/use_state_object'
import { tr } from '#/utils/translate'
import { AssetGenImage } from '#/widgets/asset_gen_image'
import { VomoMarqueeTextWidget } from '#/widgets/text/vomo_marquee_text_widget'
import { useSeat } from './use_seat'
import { VomoSeatFigure } from './vomo_seat_figure'

const looks = {
  plain: { free: 'assets/images/ic_mic_seat_normal.webp', text: 'text-white/60', badge: 'bg-[#c53818] text-white' },
  golden: {
    free: 'assets/images/ic_mic_seat_normal_yellow.webp',
    text: 'text-[#ffeb99]',
    badge: 'bg-[#ffeb99] text-[#932f0b]',
  },
} as const

interface Props {
  roomId: string
  position: number
  isLarge: boolean
}

/** A seat, with the name of its user or its number below. */
export function VomoMicSeatWidget({ roomId, position, isLarge }: Props) {
  const controller = roomMicSeatControllerProvider(roomId, position)
  const seat = useSeat(controller)
  const { roomUserBaseDto: user, isNeedShowWelcome, charmValue } = seat
  const look = looks[useWatch(goldenRoomProvider(roomId)) ? 'golden' : 'plain']
  const hasCharm = useWatch(charmStatusProvider(roomId)).value
  return (
    <div
      data-mark={position === 2 ? 'seat' : undefined}
      className={`relative flex flex-col items-center ${isLarge ? 'w-76' : 'w-68'}`}
    >
      <VomoSeatFigure
        controller={controller}
        seat={seat}
        free={look.free}
        size={46}
        className={isLarge ? 'size-68' : 'size-60'}
        muteMark="-end-5 -bottom-1 size-20"
      />
      {isNeedShowWelcome && (
        <VomoMarqueeTextWidget
          speed={40}
          className="absolute top-0 left-1/2 w-60 -translate-x-1/2 rounded-w-8 bg-[#c53818]/80 text-white leading-15 motion-safe:pointer-events-none sp-10"
        >
          {tr('Come on the mic and chat with me')}
        </VomoMarqueeTextWidget>
      )}
      <div aria-hidden className={`relative flex h-14 max-w-full items-center gap-5 sp-10 ${look.text}`}>
        {user?.userBase.nick ? (
          <>
            <Badge roomId={roomId} user={user} number={position + 1} className={look.badge} />
            <span dir="auto" className="max-w-52 truncate">
              {user.userBase.nick}
            </span>
          </>
        ) : (
          position + 1
        )}
      </div>
      {hasCharm && <Charm roomId={roomId} user={user?.userBase} value={charmValue ?? 0} />}
    </div>
  )
}

interface BadgeProps {
  roomId: string
  user: RoomUserInfo
  number: number
  className: string
}

/** An icon for the owner or an admin. For other users, the number of their seat. */
function Badge({ roomId, user, number, className }: BadgeProps) {
  useWatch(roomAdminListProvider(roomId))
  if (user.roomIdentity === UserRoomIdentity.owner)
    return <AssetGenImage src="assets/images/room_identification_owner.webp" className="size-11" />
  if (roomAdminListProvider(roomId).isAdmin(user.userBase.uid))
    return <AssetGenImage src="assets/images/room_identification_admin.webp" className="size-11" />
  return (
    <span
      className={`flex size-12 shrink-0 items-center justify-center rounded-full pt-1 font-semibold leading-none sp-8 ${className}`}
    >
      {number}
    </span>
  )
}

interface CharmProps {
  roomId: string
  user: BaseUserInfo | undefined
  value: number
}

/**
 * Shows the value of the gifts that the user received on the seat. A tap lists the givers. On a free seat it is
 * invisible but keeps its space, so that nothing moves when somebody sits down.
 */
function Charm({ roomId, user, value }: CharmProps) {
  const isInDiamonds = useWatch(digitalCurrencyControllerProvider()) === DigitalCurrency.diamonds
  const showSupporters = async () => {
    const { VomoCharmDialog } = await import('#/pages/room/voice_room/widgets/charm/vomo_charm_dialog')
    if (user) VomoCharmDialog.show(roomId, user)
  }
  return (
    <button
      aria-label={`${tr('Charm')}: ${value}`}
      className={`mt-2 flex h-14 items-center gap-3 rounded-w-7 bg-white/10 px-6 text-white/60 leading-none sp-9 ${user ? '' : 'invisible'}`}
      onClick={showSupporters}
    >
      <AssetGenImage
        src={isInDiamonds ? 'assets/images/icon_me_diamond_new.webp' : 'assets/images/ic_charm_heart.webp'}
        className="size-10"
      />
      {toAbbreviationString(value)}
    </button>
  )
}
