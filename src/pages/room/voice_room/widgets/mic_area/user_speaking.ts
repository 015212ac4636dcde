import { roomCapturedAudioProvider } from '#/services/room_manager/rtc/room_captured_audio'
import type { Unsubscribe } from '#/state/notifier'
import { StateObject } from '#/state/state_object'

/** Whether a user is speaking. Becomes false when their volume is reported as 0, or 3 seconds after the last report. */
export class UserSpeaking extends StateObject<boolean> {
  constructor(readonly uid: number) {
    super()
  }

  build(): boolean {
    let end: Unsubscribe | undefined
    const listener = (volumes: ReadonlyMap<string, number>) => {
      const volume = volumes.get(`${this.uid}`)
      if (volume === undefined) return
      end?.()
      this.state = volume > 0
      if (volume > 0)
        end = this.after(3000, () => {
          this.state = false
        })
    }
    this.onDispose(roomCapturedAudioProvider().listen(listener))
    return false
  }
}
export const userSpeakingProvider = UserSpeaking.provider('userSpeakingProvider')
