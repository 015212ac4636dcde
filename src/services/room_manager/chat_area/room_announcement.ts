import { roomInfoDataProvider } from '#/services/room_manager/room_info_data'
import { RoomState } from '#/services/room_manager/room_state'

/**
 * The description of the room while it is shown, otherwise empty. It appears 4 seconds after it was loaded or changed,
 * and stays for 3 seconds.
 */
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
