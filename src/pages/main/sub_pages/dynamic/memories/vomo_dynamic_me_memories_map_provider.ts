import type { DynamicListBeanModel } from '#/model/dynamic/dynamic_list'
import { Moments } from '#/pages/main/sub_pages/dynamic/moments'
import { DynamicApi } from '#/services/api/dynamic_api'
import type { MapArea } from '#/widgets/map/map_view'

/**
 * Posts in the visible area of the map: either the user's own or those of their friends. Empty until `refreshData` is
 * called.
 */
export class VomoDynamicMeMemoriesMapProvider extends Moments {
  #area: MapArea | undefined
  #mapType = 0

  /**
   * Loads the posts in an area: the user's own if `mapType` is 0, those of their friends if it is 1. The old posts stay
   * until the response arrives. If `mapType` has changed, they are removed at once.
   */
  refreshData(area: MapArea, mapType: number): Promise<readonly DynamicListBeanModel[]> {
    if (mapType !== this.#mapType) this.value = []
    this.#area = area
    this.#mapType = mapType
    this.invalidate()
    return this.future
  }

  protected async load() {
    return this.#area ? DynamicApi.invitationGetMeOrFriend(this.#area.metres, this.#area.centre, this.#mapType) : null
  }
}
export const vomoDynamicMeMemoriesMapProviderProvider = VomoDynamicMeMemoriesMapProvider.provider(
  'vomoDynamicMeMemoriesMapProviderProvider',
)
