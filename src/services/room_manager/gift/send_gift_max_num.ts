import { HomeApi } from '#/services/api/home_api'
import { AsyncStateObject } from '#/state/state_object'

/**
 * Maximum number of times that the picture of one gift flies to its receivers, even if more were sent at once; 0 for no
 * limit.
 */
export class SendGiftMaxNum extends AsyncStateObject<number> {
  async build(): Promise<number> {
    return Number.parseInt(await HomeApi.getSendGiftMaxNum()) || 0
  }
}
export const sendGiftMaxNumProvider = SendGiftMaxNum.provider('sendGiftMaxNumProvider', { keepAlive: true })
