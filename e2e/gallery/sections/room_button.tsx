import type { RoomInfo } from '#/model/room/room_info'
import { RoomInfoData, roomInfoDataProvider } from '#/services/room_manager/room_info_data'
import { RoomManager, roomManagerProvider } from '#/services/room_manager/room_manager'
import type { VoiceRoomController } from '#/services/room_manager/voice_room_controller'
import { VomoRoomButtonLayer } from '#/widgets/room_button_layer/vomo_room_button_layer'
import type { Examples } from '../gallery'

const leave = async () => {
  roomManagerProvider().state = null
}
const minimised = { roomId: '500', leave } as VoiceRoomController

/** Counts the returns to the room. Every other one fails. */
let returns = 0
class GalleryRoomManager extends RoomManager {
  override build() {
    return minimised
  }
  override async enterRoomAgain() {
    await new Promise((resolve) => setTimeout(resolve, 300))
    document.title = `Returned ${++returns} times`
    if (returns % 2) throw new Error('No network, on purpose')
  }
}
class GalleryRoomInfoData extends RoomInfoData {
  override async build() {
    const detailInfo = { title: "Ana's room", avatar: 'assets/images/appicon.webp' } as RoomInfo['detailInfo']
    return { detailInfo } as RoomInfo
  }
}
roomManagerProvider.override(GalleryRoomManager)
roomInfoDataProvider.override(GalleryRoomInfoData)

export default {
  VomoRoomButtonLayer: () => (
    <div className="relative h-700 rounded-w-12 bg-white/5">
      <VomoRoomButtonLayer />
    </div>
  ),
} satisfies Examples
