import { roomInfoDataProvider } from '#/services/room_manager/room_info_data'
import { RoomState } from '#/services/room_manager/room_state'

/** What the room says of itself, for a moment, to whoever has just come; else empty. */
export class RoomAnnouncement extends RoomState<string> {
  build(): string {
    const close = roomInfoDataProvider(this.roomId).listen(({ value }) => {
      if (!value) return
      close()
      this.after(4000, () => this.updateAnnouncement(value.detailInfo.roomDesc))
    })
    this.onDispose(close)
    return ''
  }

  updateAnnouncement(text: string): void {
    this.state = text
    this.after(3000, () => {
      this.state = ''
    })
  }
}
export const roomAnnouncementProvider = RoomAnnouncement.provider('roomAnnouncementProvider')
