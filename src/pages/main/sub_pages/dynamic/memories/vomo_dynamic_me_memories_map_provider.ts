import type { DynamicListBeanModel } from '#/model/dynamic/dynamic_list'
import { momentNews } from '#/pages/main/sub_pages/dynamic/moment_news'
import { DynamicApi } from '#/services/api/dynamic_api'
import { StateObject } from '#/state/state_object'
import type { MapArea } from '#/widgets/map/map_view'

/** The moments on the map of memories. */
export class VomoDynamicMeMemoriesMapProvider extends StateObject<readonly DynamicListBeanModel[]> {
  #latest: unknown
  #mapType = 0

  build(): readonly DynamicListBeanModel[] {
    this.onDispose(
      momentNews.listen((change) => {
        this.state = this.state.flatMap((moment) => change(moment) ?? [])
      }),
    )
    return []
  }

  /** Loads the user's own of an area, or with 1 those of friends. Only the newest answer counts; after a failure all stay. */
  async refreshData({ metres, centre }: MapArea, mapType: number): Promise<void> {
    if (mapType !== this.#mapType) this.state = []
    this.#mapType = mapType
    const asked = this.hold(DynamicApi.invitationGetMeOrFriend(metres, centre, mapType))
    this.#latest = asked
    const { list } = await asked
    if (asked === this.#latest) this.state = list ?? []
  }
}
export const vomoDynamicMeMemoriesMapProviderProvider = VomoDynamicMeMemoriesMapProvider.provider(
  'vomoDynamicMeMemoriesMapProviderProvider',
)
