import type { DynamicListBeanModel } from '#/model/dynamic/dynamic_list'
import { Moments } from '#/pages/main/sub_pages/dynamic/moments'
import { DynamicApi } from '#/services/api/dynamic_api'
import type { MapArea } from '#/widgets/map/map_view'

/** Moments of the visible area of the memories map. */
export class VomoDynamicMeMemoriesMapProvider extends Moments {
  #area: MapArea | undefined
  #mapType = 0

  /**
   * Loads the moments of an area: the user's own if `mapType` is 0, those of friends if it is 1. Until the response
   * arrives, the old ones stay, unless the type has changed.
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
