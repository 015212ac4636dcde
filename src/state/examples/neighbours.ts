// What the examples use of other modules, so that they stand alone.
import type { MeModel } from '../../model/me/me_model'
import type { RoomMicModel, RoomMicOperateResp } from '../../model/room/room_mic'
import { AsyncStateObject, StateObject } from '../state_object'

const notHere = (): never => {
  throw new Error('not in this draft')
}

export const RoomApi = {
  getRoomMicList: (_roomId: string): Promise<readonly RoomMicModel[]> => notHere(),
  upMic: (_roomId: string, _position: number): Promise<{ data: RoomMicOperateResp | null } | null> => notHere(),
  roomMicAdjust: (_roomId: string, _micType: number): Promise<boolean> => notHere(),
}
export const VomoPermissionManager = { microphone: (): Promise<boolean> => notHere() }
export const Logger = { network: (_tag: string, _message: string, _error: unknown): void => notHere() }
export const showCenterToast = (_text: string): void => notHere()
export const tr = (text: string): string => text

export class AuthenticationUID extends AsyncStateObject<number | null> {
  build(): number | null {
    return null
  }
}
export const authenticationUIDProvider = AuthenticationUID.provider('authenticationUIDProvider', { keepAlive: true })

export class MyUserInfo extends AsyncStateObject<MeModel> {
  build(): MeModel | Promise<MeModel> {
    return notHere()
  }
}
export const myUserInfoProvider = MyUserInfo.provider('myUserInfoProvider', { keepAlive: true })

export class AgoraRtcManager extends AsyncStateObject<void> {
  build(): void {}
  async publish(_position: number): Promise<void> {}
  async stopPublish(): Promise<void> {}
  async muteMicrophone(_mute: boolean): Promise<void> {}
}
export const agoraRtcManagerProvider = AgoraRtcManager.provider('agoraRtcManagerProvider')

export class AgoraChannelLifecycleController extends StateObject<void> {
  constructor(readonly roomId: string) {
    super()
  }
  build(): void {}
  async onMicListChanged(_seats: readonly RoomMicModel[], _source: string): Promise<void> {}
  async onInitialMicListLoadFailed(): Promise<void> {}
  async ensureJoined(_source: string): Promise<void> {}
}
export const agoraChannelLifecycleControllerProvider = AgoraChannelLifecycleController.provider(
  'agoraChannelLifecycleControllerProvider',
)

export class SelfSettingRoomMicMuteStatus extends AsyncStateObject<boolean> {
  constructor(readonly roomId: string) {
    super()
  }
  build(): boolean {
    return false
  }
  async mute(mute: boolean, _options?: { force: boolean }): Promise<void> {
    this.value = mute
  }
}
export const selfSettingRoomMicMuteStatusProvider = SelfSettingRoomMicMuteStatus.provider(
  'selfSettingRoomMicMuteStatusProvider',
)
