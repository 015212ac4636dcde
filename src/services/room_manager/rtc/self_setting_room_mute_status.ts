import { AsyncRoomState } from '#/services/room_manager/room_state'
import { SpUtil } from '#/utils/sp_util'

/**
 * Whether the user has muted their own microphone, or the voices of the others (`speaker`), in a room. Stored for the
 * next visit.
 */
abstract class SelfSettingRoomMuteStatus extends AsyncRoomState<boolean> {
  protected abstract readonly subject: 'mic' | 'speaker'

  build(): Promise<boolean> {
    return SpUtil.getBool(this.#key, false)
  }

  async mute(isMuted: boolean): Promise<void> {
    if (isMuted !== this.value) this.value = isMuted
    await SpUtil.setBool(this.#key, isMuted)
  }

  get #key() {
    return `self_setting_room_${this.roomId}_${this.subject}_mute`
  }
}

export class SelfSettingRoomMicMuteStatus extends SelfSettingRoomMuteStatus {
  protected readonly subject = 'mic'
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
