import { memo } from 'react'
import type { HomeListModel } from '../../model/home/home_list_model'
import { roomManagerProvider } from '../../services/room_manager/room_manager'
import { deviceDataProvider } from '../../services/state_manager/device_data'
import { tr } from '../../utils/translate'
import { AssetGenImage } from '../../widgets/asset_gen_image'
import { VomoCustomLoaderNetworkImage, VomoNetworkImage } from '../../widgets/network_image'
import { VomoEffectPlayer } from '../../widgets/svga_player/vomo_effect_player'
import { VomoCountryWidget } from '../../widgets/vomo_country_widget'

const chat = {
  label: 'Chat',
  ground: 'assets/images/ic_home_room_bg.webp',
  icon: 'assets/images/ic_home_live_icon.webp',
  wave: 'assets/images/ic_home_live_icon_wave.webp',
  size: 'size-15',
} as const
const bigWin = {
  label: 'BIG WIN',
  ground: 'assets/images/ic_home_hall_bg.webp',
  icon: 'assets/images/ic_home_hall_icon.webp',
  wave: 'assets/images/ic_home_hall_icon_wall.webp',
  size: 'size-20',
} as const
const treasure = {
  label: 'Treasure',
  ground: 'assets/images/ic_home_mining_bg.webp',
  icon: 'assets/images/ic_home_mining.webp',
  wave: 'assets/images/ic_home_mining_wave.webp',
  size: 'size-20',
} as const

const sign = 'absolute inset-0 size-full transition-opacity duration-500'

/** What a room is for. While the application is being reviewed no games show. */
const kindOf = (type: number) =>
  type === 1 ? chat : deviceDataProvider().state?.isVersionAuditing ? undefined : { 2: bigWin, 3: treasure }[type]

/** A room in the home lists. A tap enters it. */
export const VomoPartyElementCard = memo(({ room }: { room: HomeListModel }) => {
  const kind = kindOf(room.type)
  const rocket = room.rocketRoomScheduleInfoListResp?.picture
  const frame = room.roomFrame?.animationUrl || room.roomFrame?.icon
  return (
    <button
      className="relative h-180 text-start text-white/90 transition-[scale] active:scale-97"
      onClick={() => void roomManagerProvider().tryEnterRoom(room.roomId, { fromUid: room.uid })}
    >
      <span className="absolute inset-0 overflow-clip rounded-w-16">
        <VomoNetworkImage src={room.cover} width={166} height={180} className="bg-white/5" />
        {kind && (
          <AssetGenImage src={kind.ground} matchTextDirection className="absolute inset-x-0 top-0 h-58 w-full" />
        )}
        <span className="absolute inset-x-0 bottom-0 h-73 bg-linear-to-t from-black/50" />
      </span>
      {frame && (
        <span className="absolute -inset-4">
          <VomoEffectPlayer src={frame} loop />
        </span>
      )}
      {kind && (
        <span className="absolute start-8 top-0 flex h-26 max-w-84 items-center gap-4 font-medium text-white sp-12">
          <span className={`relative shrink-0 ${kind.size}`}>
            <AssetGenImage src={kind.icon} className={`${sign} ${room.inMicNum ? 'opacity-0' : ''}`} />
            <AssetGenImage src={kind.wave} className={`${sign} ${room.inMicNum ? '' : 'opacity-0'}`} />
          </span>
          <span className="truncate">{tr(kind.label)}</span>
        </span>
      )}
      <VomoCountryWidget countryCode={room.country} className="absolute end-11 top-5 h-20 w-30 rounded-w-6" />
      <span className="absolute inset-x-12 bottom-10 flex flex-col items-start gap-8">
        {room.thereOneLuckyBox && <AssetGenImage src="assets/images/ic_lucky_bag.webp" className="size-32" />}
        {room.isPk && <AssetGenImage src="assets/images/home_pk_icon.webp" alt="PK" className="h-20 w-32" />}
        <Audience room={room} />
        <span className="flex w-full items-center gap-4 font-medium">
          <span dir="auto" className="grow truncate sp-14">
            {room.title}
          </span>
          {room.hot !== null && (
            <>
              <AssetGenImage src="assets/images/ic_others_fire.webp" className="size-14" />
              <span className="sp-12">{room.hot}</span>
            </>
          )}
        </span>
      </span>
      {rocket && (
        <AssetGenImage
          src={`assets/images/big_rocket_status1_lv${rocket}.png`}
          className="absolute end-12 bottom-36 size-50"
        />
      )}
    </button>
  )
})

/** The last three who came, the newest in front. */
const Audience = ({ room: { audienceTop5 } }: { room: HomeListModel }) => (
  <span className="flex h-20 flex-row-reverse">
    {audienceTop5?.roomAudience.slice(-3).map(({ userBase }) => (
      <VomoCustomLoaderNetworkImage
        key={userBase.uid}
        src={userBase.avatar}
        size={20}
        error="assets/images/default_header.webp"
        className="rounded-full border border-white bg-panel not-first:-me-6"
      />
    ))}
  </span>
)
