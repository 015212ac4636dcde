import { authenticationUIDProvider } from '#/services/state_manager/authentication_state'
import { AsyncStateObject } from '#/state/state_object'
import { SpUtil } from '#/utils/sp_util'
import { im } from './im'

/**
 * Whether the signed-in user has muted another user's messages on this phone. Changes on other devices aren't noticed.
 */
export class ImNotificationMuteState extends AsyncStateObject<boolean> {
  constructor(readonly uid: number) {
    super()
  }

  async build(): Promise<boolean> {
    return SpUtil.getBool(await this.#key(), false)
  }

  async setMute(isMuted: boolean): Promise<void> {
    await im.setMuted(`${this.uid}`, isMuted)
    this.value = isMuted
    await SpUtil.setBool(await this.#key(), isMuted)
  }

  async #key() {
    return `im_notification_mute_state_${await authenticationUIDProvider().future}_${this.uid}`
  }
}
export const imNotificationMuteStateProvider = ImNotificationMuteState.provider('imNotificationMuteStateProvider')
