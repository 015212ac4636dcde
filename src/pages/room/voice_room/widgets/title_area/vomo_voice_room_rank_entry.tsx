import { toAbbreviationString } from '#/extension/ex_int'
import type { AssetImage } from '#/gen/assets'
import { showRoomRank } from '#/pages/rank/vomo_room_rank_page'
import { goldenRoomProvider } from '#/services/room_manager/golden_room'
import { roomUserRankListProvider } from '#/services/room_manager/room_audience'
import { roomInfoDataProvider } from '#/services/room_manager/room_info_data'
import { hasNetworkProvider } from '#/services/state_manager/phone/has_network'
import { useListen, useWatch } from '#/state/use_state_object'
import { useIsVisible } from '#/state/visibility'
import { tr } from '#/utils/translate'
import { AssetGenImage } from '#/widgets/asset_gen_image'
import { Carousel } from '#/widgets/carousel/carousel'
import { VomoMultipleUserAvatar } from '#/widgets/user/vomo_avatar'
import { roomHotProvider } from './room_hot'
import { roomNetworkLatencyProvider } from './room_network_latency'

interface Props {
  roomId: string
}

const capsule = 'flex h-20 shrink-0 items-center gap-2 bg-white/10'

/** A row with the room's popularity, gift rankings, network latency and audience. */
export function VomoVoiceRoomRankEntry({ roomId }: Props) {
  const info = roomInfoDataProvider(roomId)
  const room = useWatch(info).value?.detailInfo
  const hot = useWatch(roomHotProvider(roomId)).value
  const isGolden = useWatch(goldenRoomProvider(roomId))
  useListen(hasNetworkProvider(), (hasNetwork) => hasNetwork && info.refresh())
  return (
    // The height is fixed, so that the seats don't move when the content has loaded.
    <div className={`flex h-24 shrink-0 items-center gap-6 font-medium sp-10 ${isGolden ? 'text-[#ffeb99]' : ''}`}>
      {room && (
        <>
          <span
            className={`${capsule} rounded-e-full bg-linear-to-r from-[#967a32b8] to-[#ac9553b8] ps-8 pe-8 rtl:bg-linear-to-l`}
          >
            <AssetGenImage src="assets/images/ic_others_fire.webp" className="size-12" />
            {toAbbreviationString(hot)}
          </span>
          <Ranks roomId={roomId} week={room.roomGiftWeekVal} income={room.roomGiftIncomeVal ?? 0} />
          <RoomNetworkLatencyView roomId={roomId} />
          <Audience roomId={roomId} />
        </>
      )}
    </div>
  )
}

/**
 * Alternates between the value of this week's gifts and the income of the room. A tap opens the ranking for the visible
 * one.
 */
const Ranks = ({ roomId, week, income }: Props & { week: number; income: number }) => (
  <div className={`${capsule} w-80 rounded-full`}>
    <Carousel isVertical autoplay={5000}>
      <Rank
        icon="assets/images/ic_room_rank.webp"
        name={tr('Contribution Ranking')}
        value={week}
        onClick={() => showRoomRank(roomId, 0)}
      />
      <Rank
        icon="assets/images/icon_profit_rank.webp"
        name={tr('Profit Rank')}
        value={income}
        onClick={() => showRoomRank(roomId, 1)}
      />
    </Carousel>
  </div>
)

interface RankProps {
  icon: AssetImage
  name: string
  value: number
  onClick: () => void
}

const Rank = ({ icon, name, value, onClick }: RankProps) => (
  <button aria-label={`${name}: ${value}`} className="flex size-full items-center gap-4 px-6" onClick={onClick}>
    <AssetGenImage src={icon} className="size-14" />
    <span className="grow truncate text-start">{toAbbreviationString(value)}</span>
    <AssetGenImage src="assets/images/icon_arrow_white.webp" matchTextDirection className="size-10" />
  </button>
)

/** Shows the latency to the server. Hidden before the first measurement and while the server can't be reached. */
function RoomNetworkLatencyView({ roomId }: Props) {
  const isInSight = useIsVisible()
  const latency = useWatch(isInSight ? roomNetworkLatencyProvider(roomId) : undefined)
  return (
    latency != null && (
      <span className={`${capsule} w-50 rounded-full px-6`}>
        <span className="grow truncate text-center text-white">{latency}</span>
        <span className="flex h-8 items-end gap-px text-white/60 *:w-2 *:rounded-full *:bg-current">
          <i className="h-1/3" />
          <i className="h-2/3" />
          <i className="h-full" />
        </span>
      </span>
    )
  )
}

function Audience({ roomId }: Props) {
  const top = useWatch(roomUserRankListProvider(roomId)).value
  const users = top?.roomAudience.map(({ userBase }) => userBase) ?? []
  const open = async () => {
    const { VomoVoiceRoomAudienceListDialog } = await import(
      '#/pages/room/widgets/audience/vomo_voice_room_audience_list_dialog'
    )
    VomoVoiceRoomAudienceListDialog.show(roomId)
  }
  return (
    <button
      aria-label={`${tr('Users')}: ${toAbbreviationString(top?.audienceCount)}`}
      className="reach ms-auto flex items-center gap-4"
      onClick={open}
    >
      {users.length > 0 && <VomoMultipleUserAvatar users={users} size={24} overlap={8} />}
      <span className={`${capsule} rounded-s-full ps-8 pe-10`}>
        <AssetGenImage src="assets/images/ic_user.webp" className="size-12" />
        {toAbbreviationString(top?.audienceCount)}
      </span>
    </button>
  )
}
