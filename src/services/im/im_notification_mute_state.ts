import { AsyncStateObject } from '../../state/state_object'
import { SpUtil } from '../../utils/sp_util'
import { authenticationUIDProvider } from '../state_manager/authentication_state'
import { im } from './im'

/** Whether the signed-in user wants no notifications of the messages of another one. */
export class ImNotificationMuteState extends AsyncStateObject<boolean> {
  constructor(readonly uid: number) {
    super()
  }

  build(): Promise<boolean> {
    return SpUtil.getBool(this.#key, false)
  }

  async setMute(isMuted: boolean): Promise<void> {
    await im.setMuted(`${this.uid}`, isMuted)
    this.value = isMuted
    await SpUtil.setBool(this.#key, isMuted)
  }

  get #key() {
    return `im_notification_mute_state_${authenticationUIDProvider().value}_${this.uid}`
  }
}
export const imNotificationMuteStateProvider = ImNotificationMuteState.provider('imNotificationMuteStateProvider')
