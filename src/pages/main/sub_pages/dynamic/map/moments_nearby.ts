/*
 * Asks the server for the first page of up to 100 posts, and passes itself as the place to search
 * around.
 */
import { Moments } from '#/pages/main/sub_pages/dynamic/moments'
import { DynamicApi } from '#/services/api/dynamic_api'

/** Up to 100 posts near a place. */
export class MomentsNearby extends Moments {
  constructor(
    readonly latitude: number,
    readonly longitude: number,
  ) {
    super()
  }

  protected load() {
    return DynamicApi.invitationGetMapList(1, 100, this)
  }
}
export const momentsNearbyProvider = MomentsNearby.provider('momentsNearbyProvider')
