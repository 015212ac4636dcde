import { memo } from 'react'
import { toAbbreviationString } from '#/extension/short_int'
import type { HomeListModel } from '#/model/home/home_list_model'
import type { RoomUserInfo } from '#/model/room/room_info'
import { roomManagerProvider } from '#/services/room_manager/room_manager'
import { deviceDataProvider } from '#/services/state_manager/device_data'
import { tr } from '#/utils/translate'
import { AssetGenImage, assetUrl } from '#/widgets/asset_gen_image'
import { VomoCustomLoaderNetworkImage, VomoNetworkImage } from '#/widgets/network_image'
import { VomoEffectPlayer } from '#/widgets/svga/vomo_effect_player'
import { VomoCountryWidget } from '#/widgets/user/vomo_country_widget'

const chat = {
  label: 'Chat',
  background: 'assets/images/ic_home_room_bg.webp',
  icon: 'assets/images/ic_home_live_icon.webp',
  wave: 'assets/images/ic_home_live_icon_wave.webp',
  size: 'size-15',
} as const
const bigWin = {
  label: 'BIG WIN',
  background: 'assets/images/ic_home_hall_bg.webp',
  icon: 'assets/images/ic_home_hall_icon.webp',
  wave: 'assets/images/ic_home_hall_icon_wall.webp',
  size: 'size-20',
} as const
const treasure = {
  label: 'Treasure',
  background: 'assets/images/ic_home_mining_bg.webp',
  icon: 'assets/images/ic_home_mining.webp',
  wave: 'assets/images/ic_home_mining_wave.webp',
  size: 'size-20',
} as const

/**
 * Returns the label and icons for the type of a room. Returns undefined for rooms with games while an app store reviews
 * this version, since games must be hidden then.
 */
const kindOf = (type: number) =>
  type === 1 ? chat : deviceDataProvider().state?.isVersionAuditing ? undefined : { 2: bigWin, 3: treasure }[type]

/** A room in the home lists. A tap enters it. */
export const VomoPartyElementCard = memo(({ room }: { room: HomeListModel }) => {
  const kind = kindOf(room.type)
  const rocket = room.rocketRoomScheduleInfoListResp?.picture
  const audience = room.audienceTop5?.roomAudience.slice(-3)
  const frame = room.roomFrame?.animationUrl || room.roomFrame?.icon
  return (
    <button
      className="isolate grid h-180 grid-cols-1 text-start font-medium text-white/90 transition-[scale] *:[grid-area:1/1] active:scale-97"
      onClick={() => void roomManagerProvider().tryEnterRoom(room.roomId, { fromUid: room.uid })}
    >
      <VomoNetworkImage
        src={room.cover}
        width={166}
        height={180}
        className="-z-1 rounded-w-16 bg-white/5 after:absolute after:inset-x-0 after:bottom-0 after:h-73 after:bg-linear-to-t after:from-black/50"
      />
      {kind && <AssetGenImage src={kind.background} matchTextDirection className="-z-1 h-58 w-full rounded-t-w-16" />}
      {frame && <VomoEffectPlayer src={frame} loop loadDelay={400} className="-z-1 -m-4" />}
      {kind && (
        <span className="ms-8 flex h-26 max-w-84 items-center gap-4 justify-self-start text-white sp-12">
          <i
            className={`shrink-0 bg-contain transition-[background-image] duration-500 ${kind.size}`}
            style={{ backgroundImage: assetUrl(room.inMicNum ? kind.wave : kind.icon) }}
          />
          <span className="truncate">{tr(kind.label)}</span>
        </span>
      )}
      <VomoCountryWidget countryCode={room.country} className="me-11 mt-5 h-20 w-30 justify-self-end rounded-w-6" />
      <span className="mx-12 mb-10 flex flex-col items-start gap-8 self-end text-shadow-xs/60">
        {room.thereOneLuckyBox && <AssetGenImage src="assets/images/ic_lucky_bag.webp" className="size-32" />}
        {room.isPk && <AssetGenImage src="assets/images/home_pk_icon.webp" alt="PK" className="h-20 w-32" />}
        <span className="flex h-20 w-full items-center gap-4">
          {!!audience?.length && <Audience users={audience} />}
          {room.hot !== null && (
            <>
              <AssetGenImage src="assets/images/ic_others_fire.webp" className="ms-auto size-14" />
              <span className="sp-12">{toAbbreviationString(room.hot)}</span>
            </>
          )}
        </span>
        <span dir="auto" className="w-full truncate sp-14">
          {room.title}
        </span>
      </span>
      {rocket && (
        <AssetGenImage
          src={`assets/images/big_rocket_status1_lv${rocket}.png`}
          className="me-12 mb-62 size-50 self-end justify-self-end"
        />
      )}
    </button>
  )
})

/** Avatars of the last three users in the room's list of listeners, the last one in front. */
const Audience = ({ users }: { users: readonly RoomUserInfo[] }) => (
  <span className="flex h-20 flex-row-reverse">
    {users.map(({ userBase }) => (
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
