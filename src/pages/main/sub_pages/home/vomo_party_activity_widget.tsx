import type { AssetImage } from '#/gen/assets'
import type { FriendRoomModel } from '#/model/home/home_list_model'
import { router } from '#/router/app_router'
import { FriendRoomPageRoute } from '#/router/routes'
import { roomManagerProvider } from '#/services/room_manager/room_manager'
import { deviceDataProvider } from '#/services/state_manager/device_data'
import { useWatch } from '#/state/use_state_object'
import { tr } from '#/utils/translate'
import { AssetGenImage } from '#/widgets/asset_gen_image'
import { VomoAvatarWidget } from '#/widgets/user/vomo_avatar'
import { friendRoomControllerProvider } from './friend_room_controller'

/**
 * Shows the first five rooms in which friends are. Keeps its height while they load. Renders nothing if there are none,
 * if the load fails, or while an app store reviews this version.
 */
export function VomoPartyActivityWidget() {
  const { value: rooms, error } = useWatch(friendRoomControllerProvider())
  if ((rooms ? !rooms.length : error) || deviceDataProvider().state?.isVersionAuditing) return null
  return (
    <section className="flex h-100 shrink-0 flex-col justify-between px-16 sp-15">
      <div className="flex items-center justify-between">
        <h2>{tr('Friends playing')}</h2>
        <button className="reach flex items-center" onClick={() => router.push(FriendRoomPageRoute())}>
          {tr('All')}
          <svg aria-hidden viewBox="0 0 24 24" className="size-20 fill-none stroke-2 stroke-current rtl:-scale-x-100">
            <path d="m9 6 6 6-6 6" />
          </svg>
        </button>
      </div>
      <div className="flex gap-10">
        {!rooms && [0, 1, 2, 3, 4].map((place) => <i key={place} className="size-60 rounded-full bg-white/5" />)}
        {rooms?.slice(0, 5).map((room) => (
          <button
            key={`${room.roomId} ${room.uid}`}
            aria-label={room.title}
            className="relative transition-[scale] active:scale-95"
            onClick={() => void roomManagerProvider().tryEnterRoom(room.roomId, { fromUid: room.uid })}
          >
            <VomoAvatarWidget avatar={room.avatar} size={60} />
            <Mark room={room} />
          </button>
        ))}
      </div>
    </section>
  )
}

/**
 * Icon for what is happening in the room: a game, a rocket, or people on the microphone seats. Otherwise there is none.
 */
function Mark({ room: { label, inMicNum, rocketRoomScheduleInfoListResp: rocket } }: { room: FriendRoomModel }) {
  const picture: AssetImage | false | undefined =
    (label === 1 && 'assets/images/ic_home_hall_icon.webp') ||
    (label === 2 && 'assets/images/ic_home_mining.webp') ||
    (rocket?.picture && `assets/images/big_rocket_play_s1_lv${rocket.picture}.png`) ||
    (inMicNum > 0 && 'assets/images/ic_home_live_friend_icon.webp')
  return picture && <AssetGenImage src={picture} className="absolute end-0 bottom-0 size-22" />
}
