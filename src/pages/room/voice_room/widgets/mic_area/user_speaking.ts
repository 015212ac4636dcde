import { roomCapturedAudioProvider } from '#/services/room_manager/rtc/room_captured_audio'
import type { Unsubscribe } from '#/state/notifier'
import { StateObject } from '#/state/state_object'

/** Whether a user speaks: from the first report of his voice until one of silence, or until the reports stop. */
export class UserSpeaking extends StateObject<boolean> {
  constructor(readonly uid: number) {
    super()
  }

  build(): boolean {
    let end: Unsubscribe | undefined
    const hear = (volumes: ReadonlyMap<string, number>) => {
      const volume = volumes.get(`${this.uid}`)
      if (volume === undefined) return
      end?.()
      this.state = volume > 0
      if (volume > 0)
        end = this.after(3000, () => {
          this.state = false
        })
    }
    this.onDispose(roomCapturedAudioProvider().listen(hear))
    return false
  }
}
export const userSpeakingProvider = UserSpeaking.provider('userSpeakingProvider')
