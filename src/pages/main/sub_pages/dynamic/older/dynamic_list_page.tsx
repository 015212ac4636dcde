import { openMoment } from '#/pages/main/sub_pages/dynamic/moment'
import { MomentPages } from '#/pages/main/sub_pages/dynamic/moments'
import { DynamicApi } from '#/services/api/dynamic_api'
import { tr } from '#/utils/translate'
import { VomoListView } from '#/widgets/list_view/vomo_list_view'
import { ItemWidget } from './item_widget'

/** All posts of a user, including those that are still under review or have failed it. */
class SentMoments extends MomentPages {
  constructor(readonly targetUid: number) {
    super()
  }

  protected async load(page: number) {
    return (await DynamicApi.getPostList(this.targetUid, page)) ?? []
  }
}
const sentMomentsProvider = SentMoments.provider('sentMomentsProvider')

export function DynamicListPage({ targetUid }: { targetUid: number }) {
  const list = sentMomentsProvider(targetUid)
  return (
    <VomoListView list={list} empty={<p className="m-auto text-white/60 sp-18">{tr('No data available')}</p>}>
      {(moment) => <ItemWidget moment={moment} onClick={() => void openMoment(moment)} />}
    </VomoListView>
  )
}
