import { goldenRoomProvider } from '#/services/room_manager/golden_room'
import { roomInfoDataProvider } from '#/services/room_manager/room_info_data'
import { myUserInfoProvider } from '#/services/state_manager/my_user_info'
import { useWatch } from '#/state/use_state_object'
import { tr } from '#/utils/translate'
import { AssetGenImage } from '#/widgets/asset_gen_image'
import { VomoCustomLoaderNetworkImage } from '#/widgets/network_image'
import { tap } from '#/widgets/tap'
import { VomoUserIdWidget } from '#/widgets/user/vomo_user_id_widget'

const looks = {
  plain: {
    block: '',
    id: 'text-white/60',
    follow: 'assets/images/ic_follow_room.webp',
    exit: 'assets/images/ic_over_line.webp',
  },
  golden: {
    block: 'bg-golden text-[#932f0b]',
    id: 'text-[#932f0b]/60',
    follow: 'assets/images/ic_follow_room_yellow.webp',
    exit: 'assets/images/exit_yellow.webp',
  },
} as const

/**
 * The room's picture, title and ID. The icon for leaving the room is only a picture: the room page places the real
 * button above all layers.
 */
export function VomoTitleArea({ roomId }: { roomId: string }) {
  const room = useWatch(roomInfoDataProvider(roomId)).value?.detailInfo
  const look = looks[useWatch(goldenRoomProvider(roomId)) ? 'golden' : 'plain']
  const isMine = useWatch(myUserInfoProvider()).value?.userBaseInfo.roomId === roomId
  const open = async () => {
    const { VomoVoiceRoomInfoDetailDialog } = await import(
      '#/pages/room/widgets/room_detail/vomo_voice_room_info_detail_dialog'
    )
    VomoVoiceRoomInfoDetailDialog.show(roomId)
  }
  return (
    <header className="flex h-76 shrink-0 items-center justify-between ps-10 pe-11">
      <div
        {...tap(open)}
        className={`flex h-52 max-w-190 items-center gap-8 rounded-w-14 py-6 ps-6 pe-12 ${look.block}`}
      >
        <span data-mark="roomInfo">
          <VomoCustomLoaderNetworkImage src={room?.avatar} size={40} className="rounded-w-10 bg-white/10" />
        </span>
        <div className="flex min-w-0 flex-col items-start gap-4">
          <h1 dir="auto" className="max-w-full truncate font-semibold sp-12">
            {room?.title}
          </h1>
          {room && <VomoUserIdWidget id={room.roomNo} hasPrettyNo={room.hasPrettyNo} className={`sp-10 ${look.id}`} />}
        </div>
        {room && !room.isFollow && !isMine && (
          <button
            className="reach shrink-0 transition-transform active:scale-90"
            aria-label={tr('Follow')}
            onClick={() => void roomInfoDataProvider(roomId).follow()}
          >
            <AssetGenImage src={look.follow} className="size-24" />
          </button>
        )}
      </div>
      <span className={`rounded-full p-5 ${look.block}`}>
        <AssetGenImage src={look.exit} className="size-24" />
      </span>
    </header>
  )
}
