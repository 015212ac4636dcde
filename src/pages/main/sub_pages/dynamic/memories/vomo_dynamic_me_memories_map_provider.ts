import type { DynamicListBeanModel } from '#/model/dynamic/dynamic_list'
import { Moments } from '#/pages/main/sub_pages/dynamic/moment_news'
import { DynamicApi } from '#/services/api/dynamic_api'
import type { MapArea } from '#/widgets/map/map_view'

/** The moments on the map of memories. */
export class VomoDynamicMeMemoriesMapProvider extends Moments {
  #area: MapArea | undefined
  #mapType = 0

  /** Loads the user's own of an area, or with 1 those of friends. Until they come, those of the same kind stay. */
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
