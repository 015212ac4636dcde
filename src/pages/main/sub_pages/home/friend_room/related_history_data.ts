import type { RelatedData } from '#/model/home/related_data'
import { HomeApi } from '#/services/api/home_api'
import { FreshList } from '#/services/state_manager/fresh_state'
import type { Page } from '#/widgets/list_view/paging_controller'

/** Rooms that the user has visited recently. */
export class RelatedHistoryData extends FreshList<RelatedData> {
  idOf({ roomId, roomNo }: RelatedData): string {
    return roomId ?? `${roomNo}`
  }

  protected async load(page: number): Promise<Page<RelatedData>> {
    return (await HomeApi.queryRelated(page)) ?? []
  }
}
export const relatedHistoryDataProvider = RelatedHistoryData.provider('relatedHistoryDataProvider')
