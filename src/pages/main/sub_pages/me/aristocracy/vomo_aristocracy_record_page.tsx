import { formatString } from '#/extension/ex_date'
import type { AristocracyRecordListItemModel } from '#/model/me/aristocracy'
import { CommonApi } from '#/services/api/common_api'
import { type Text, tr } from '#/utils/translate'
import { type Page, PagingController } from '#/widgets/list_view/paging_controller'
import { VomoListView } from '#/widgets/list_view/vomo_list_view'
import { NetworkImageWidget } from '#/widgets/network_image'
import { VomoCommonBGView } from '#/widgets/vomo_common_bg_view'
import { VomoSimpleAppBar } from '#/widgets/vomo_simple_app_bar'

/** History of the noble grades that the signed-in user has bought or received. */
export class AristocracyRecordData extends PagingController<AristocracyRecordListItemModel> {
  idOf({ id }: AristocracyRecordListItemModel): number {
    return id
  }

  protected async load(page: number): Promise<Page<AristocracyRecordListItemModel>> {
    return (await CommonApi.getAristocracyHistory(page)) ?? []
  }
}
const aristocracyRecordDataProvider = AristocracyRecordData.provider('aristocracyRecordDataProvider')

const sources: readonly Text[] = [
  'purchase',
  'Presents from friend',
  'Reward',
  'Reward package',
  'Presents from friend',
]

export const VomoAristocracyRecordPage = () => (
  <VomoCommonBGView>
    <VomoSimpleAppBar titleStr={tr('Aristocracy details')} />
    <VomoListView list={aristocracyRecordDataProvider()} className="divide-y divide-white/10 px-16 py-8">
      {({ source, getTime, iconUrl, effectiveDays }) => (
        <div className="flex h-64 items-center justify-between gap-12">
          <div className="min-w-0">
            <p className="truncate font-semibold sp-14">{tr(sources[source] ?? 'unknown')}</p>
            <p className="mt-6 text-white/60 sp-12">
              <bdi>{formatString(getTime)}</bdi>
            </p>
          </div>
          <p className="flex shrink-0 items-center gap-4 font-semibold text-[#ffb41e] sp-14">
            <NetworkImageWidget src={iconUrl} size={32} />
            <span>{tr('x{} days', effectiveDays)}</span>
          </p>
        </div>
      )}
    </VomoListView>
  </VomoCommonBGView>
)
