import { roomInfoDataProvider } from '#/services/room_manager/room_info_data'
import { RoomState } from '#/services/room_manager/room_state'

/** What the room says of itself, for a moment, to whoever has just come, and again when that changes; else empty. */
export class RoomAnnouncement extends RoomState<string> {
  #end = () => {}

  build(): string {
    let known: string | undefined
    const follow = roomInfoDataProvider(this.roomId).listen(({ value }) => {
      const text = value?.detailInfo.roomDesc
      if (text === undefined || text === known) return
      known = text
      this.after(4000, () => this.updateAnnouncement(text))
    })
    this.onDispose(follow)
    return ''
  }

  updateAnnouncement(text: string): void {
    this.state = text
    this.#end()
    this.#end = this.after(3000, () => {
      this.state = ''
    })
  }
}
export const roomAnnouncementProvider = RoomAnnouncement.provider('roomAnnouncementProvider')
