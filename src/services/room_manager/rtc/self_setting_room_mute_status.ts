import { AsyncRoomState } from '#/services/room_manager/room_state'
import { SpUtil } from '#/utils/sp_util'

/**
 * Whether the user has muted their own microphone, or the voices of the others (`speaker`), in a room. Stored for the
 * next visit.
 */
abstract class SelfSettingRoomMuteStatus extends AsyncRoomState<boolean> {
  protected abstract readonly subject: string

  build(): Promise<boolean> {
    return SpUtil.getBool(this.#key, false)
  }

  async mute(isMuted: boolean): Promise<void> {
    if (isMuted === this.value) return
    this.value = isMuted
    await SpUtil.setBool(this.#key, isMuted)
  }

  get #key() {
    return `self_setting_room_${this.roomId}_${this.subject}_mute`
  }
}

export class SelfSettingRoomMicMuteStatus extends SelfSettingRoomMuteStatus {
  /** Not `mic`: earlier versions stored that as muted in every room, also for users who had no seat. */
  protected readonly subject = 'own_mic'
}
export const selfSettingRoomMicMuteStatusProvider = SelfSettingRoomMicMuteStatus.provider(
  'selfSettingRoomMicMuteStatusProvider',
)

export class SelfSettingRoomSpeakerMuteStatus extends SelfSettingRoomMuteStatus {
  protected readonly subject = 'speaker'
}
export const selfSettingRoomSpeakerMuteStatusProvider = SelfSettingRoomSpeakerMuteStatus.provider(
  'selfSettingRoomSpeakerMuteStatusProvider',
)
