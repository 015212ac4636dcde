import type { GiftModel } from '#/model/gift/gift'
import { RoomApi } from '#/services/api/room_api'
import { deviceDataProvider } from '#/services/state_manager/device_data'
import { AsyncStateObject } from '#/state/state_object'

/**
 * Up to three lucky gifts for the bottom bar. With a lucky gift, the sender may win coins. Empty during an app review.
 */
export class VomoLuckyGiftController extends AsyncStateObject<readonly GiftModel[]> {
  async build(): Promise<readonly GiftModel[]> {
    if (this.watch(deviceDataProvider())?.isVersionAuditing) return []
    return (await RoomApi.getLuckyGiftList())?.slice(0, 3) ?? []
  }
}
export const vomoLuckyGiftControllerProvider = VomoLuckyGiftController.provider('vomoLuckyGiftControllerProvider')
