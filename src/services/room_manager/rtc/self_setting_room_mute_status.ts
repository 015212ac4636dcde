import { AsyncStateObject } from '../../../state/state_object'
import { SpUtil } from '../../../utils/sp_util'

/** What the user has silenced in a room. It is remembered for the next visit. */
abstract class SelfSettingRoomMuteStatus extends AsyncStateObject<boolean> {
  readonly #key: string

  constructor(roomId: string, subject: 'mic' | 'speaker') {
    super()
    this.#key = `self_setting_room_${roomId}_${subject}_mute`
  }

  build(): Promise<boolean> {
    return SpUtil.getBool(this.#key, false)
  }

  async mute(isMuted: boolean): Promise<void> {
    if (isMuted === this.value) return
    this.value = isMuted
    await SpUtil.setBool(this.#key, isMuted)
  }
}

export class SelfSettingRoomMicMuteStatus extends SelfSettingRoomMuteStatus {
  constructor(roomId: string) {
    super(roomId, 'mic')
  }
}
export const selfSettingRoomMicMuteStatusProvider = SelfSettingRoomMicMuteStatus.provider(
  'selfSettingRoomMicMuteStatusProvider',
)

export class SelfSettingRoomSpeakerMuteStatus extends SelfSettingRoomMuteStatus {
  constructor(roomId: string) {
    super(roomId, 'speaker')
  }
}
export const selfSettingRoomSpeakerMuteStatusProvider = SelfSettingRoomSpeakerMuteStatus.provider(
  'selfSettingRoomSpeakerMuteStatusProvider',
)
