import { goldenRoomProvider } from '../../../../../services/room_manager/golden_room'
import { roomInfoDataProvider } from '../../../../../services/room_manager/room_info_data'
import { useWatch } from '../../../../../state/use_state_object'
import { AssetGenImage } from '../../../../../widgets/asset_gen_image'
import { VomoCustomLoaderNetworkImage } from '../../../../../widgets/network_image'
import { VomoUserIdWidget } from '../../../../../widgets/vomo_user_id_widget'

/** Which room this is. */
export function VomoTitleArea({ roomId }: { roomId: string }) {
  const room = useWatch(roomInfoDataProvider(roomId)).value?.detailInfo
  const isGolden = useWatch(goldenRoomProvider(roomId))
  return (
    <header className="flex h-76 shrink-0 items-center justify-between gap-12 ps-10 pe-16">
      <div data-mark="roomInfo" className="flex h-52 w-178 items-center gap-8">
        <VomoCustomLoaderNetworkImage src={room?.avatar} size={40} className="rounded-w-10 bg-white/10" />
        <div className={`min-w-0 ${isGolden ? 'text-[#932f0b]' : ''}`}>
          <h1 dir="auto" className="truncate font-semibold sp-12">
            {room?.title}
          </h1>
          <VomoUserIdWidget
            id={room?.roomNo}
            hasPrettyNo={room?.hasPrettyNo}
            className="justify-start opacity-40 sp-10"
          />
        </div>
      </div>
      <AssetGenImage
        src={isGolden ? 'assets/images/exit_yellow.webp' : 'assets/images/ic_over_line.webp'}
        className="size-24"
      />
    </header>
  )
}
