import { formatString } from '#/extension/ex_date'
import type { VipPurseListItemModel } from '#/model/me/vip_setting'
import { UserApi } from '#/services/api/user_api'
import { tr } from '#/utils/translate'
import { AssetGenImage } from '#/widgets/asset_gen_image'
import { type Page, PagingController } from '#/widgets/list_view/paging_controller'
import { VomoListView } from '#/widgets/list_view/vomo_list_view'
import { VomoNoMoreInformationWidget } from '#/widgets/list_view/vomo_no_more_information_widget'
import { VomoCommonBGView } from '#/widgets/vomo_common_bg_view'
import { VomoSimpleAppBar } from '#/widgets/vomo_simple_app_bar'

/** History of the signed-in user's VIP membership: what was credited or used, when and why. */
export class VIPDetailList extends PagingController<VipPurseListItemModel> {
  /**
   * Number of equal entries before an entry on the same page. It is a part of `idOf`, since entries have no id of their
   * own and some are equal.
   */
  #equal = new WeakMap<VipPurseListItemModel, number>()

  idOf(line: VipPurseListItemModel): string {
    const { type, value, time, source } = line
    return [type, value, time, source, this.#equal.get(line)].join()
  }

  protected async load(page: number): Promise<Page<VipPurseListItemModel>> {
    const lines = await UserApi.getVipRevenueBill(page)
    lines.list.forEach((line, i, all) =>
      this.#equal.set(line, all.slice(0, i).filter((one) => one.equals(line)).length),
    )
    return lines
  }
}
const vIPDetailListProvider = VIPDetailList.provider('vIPDetailListProvider')

export const VomoVipDetailsPage = () => (
  <VomoCommonBGView>
    <VomoSimpleAppBar titleStr={tr('Details')} />
    <VomoListView list={vIPDetailListProvider()} end={<VomoNoMoreInformationWidget />}>
      {({ source, time, value }) => (
        <div className="mx-16 flex items-center justify-between gap-16 border-white/10 border-b py-14">
          <div className="min-w-0">
            <p dir="auto" className="truncate font-semibold sp-14">
              {source}
            </p>
            <p className="mt-4 text-white/60 sp-12">
              <bdi>{formatString(time)}</bdi>
            </p>
          </div>
          <p className={`flex shrink-0 items-center gap-4 font-bold sp-16 ${value > 0 ? 'text-[#ffb31d]' : ''}`}>
            <bdi>{value}</bdi>
            <AssetGenImage src="assets/images/ic_vip.webp" className="size-24" />
          </p>
        </div>
      )}
    </VomoListView>
  </VomoCommonBGView>
)
