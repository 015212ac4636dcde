import type { DynamicListBeanModel } from '#/model/dynamic/dynamic_list'
import { openMoment } from '#/pages/main/sub_pages/dynamic/moment'
import { DynamicApi } from '#/services/api/dynamic_api'
import { tr } from '#/utils/translate'
import { PagingController } from '#/widgets/list_view/paging_controller'
import { VomoListView } from '#/widgets/list_view/vomo_list_view'
import { ItemWidget } from './item_widget'

/** The moments of a user, with those that are under review. */
class SentMoments extends PagingController<DynamicListBeanModel> {
  constructor(readonly targetUid: number) {
    super()
  }

  idOf({ id }: DynamicListBeanModel): number {
    return id
  }

  protected async load(page: number) {
    return (await DynamicApi.getPostList(this.targetUid, page)) ?? []
  }
}
const sentMomentsProvider = SentMoments.provider('sentMomentsProvider')

export function DynamicListPage({ targetUid }: { targetUid: number }) {
  const list = sentMomentsProvider(targetUid)
  const open = async (moment: DynamicListBeanModel) => {
    if (await openMoment(moment)) void list.refresh()
  }
  return (
    <VomoListView list={list} empty={<p className="m-auto text-white/60 sp-18">{tr('No data available')}</p>}>
      {(moment) => <ItemWidget moment={moment} onClick={() => void open(moment)} />}
    </VomoListView>
  )
}
