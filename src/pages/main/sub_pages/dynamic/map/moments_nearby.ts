import type { DynamicListBeanModel } from '#/model/dynamic/dynamic_list'
import { DynamicApi } from '#/services/api/dynamic_api'
import { AsyncStateObject } from '#/state/state_object'

/** What people have just lived around a place. */
export class MomentsNearby extends AsyncStateObject<readonly DynamicListBeanModel[]> {
  constructor(
    readonly latitude: number,
    readonly longitude: number,
  ) {
    super()
  }

  async build(): Promise<readonly DynamicListBeanModel[]> {
    return (await DynamicApi.invitationGetMapList(1, 100, this)).list ?? []
  }

  remove(id: number): void {
    this.fold((moments) => moments.filter((moment) => moment.id !== id))
  }
}
export const momentsNearbyProvider = MomentsNearby.provider('momentsNearbyProvider')
