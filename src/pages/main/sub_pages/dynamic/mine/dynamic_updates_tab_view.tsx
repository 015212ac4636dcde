import { formatTimeString } from '#/extension/ex_date'
import type { AssetImage } from '#/gen/assets'
import type { DynamicListBeanModel } from '#/model/dynamic/dynamic_list'
import { openMoment } from '#/pages/main/sub_pages/dynamic/moment'
import { MomentCover } from '#/pages/main/sub_pages/dynamic/moment_cover'
import { useWatch } from '#/state/use_state_object'
import { tr } from '#/utils/translate'
import { AssetGenImage } from '#/widgets/asset_gen_image'
import { VomoBottomSheetDialog } from '#/widgets/dialogs/vomo_bottom_sheet_dialog'
import { VomoListView } from '#/widgets/list_view/vomo_list_view'
import { filters, vomoDynamicMeFilterProviderProvider, vomoDynamicMeProviderProvider } from './vomo_dynamic_me_provider'

/**
 * Tab with all posts of the user. A filter can show only the public ones, or only those that mention somebody ("What's
 * up").
 */
export function DynamicUpdatesTabView({ uid }: { uid: number }) {
  const filter = useWatch(vomoDynamicMeFilterProviderProvider())
  const list = vomoDynamicMeProviderProvider(uid, filter)
  const choose = async () => {
    const chosen = await VomoBottomSheetDialog.show<number>(
      (close) => <FilterDialog index={filter} onChoose={close} />,
      tr('Filter'),
      'h-240',
    )
    if (chosen === filter) void list.refresh()
    else if (chosen !== undefined) vomoDynamicMeFilterProviderProvider().set(chosen)
  }
  return (
    <>
      <button
        aria-label={`${tr('Filter')}: ${tr(filters[filter]!)}`}
        className="flex h-48 shrink-0 items-center justify-between px-16 font-medium sp-16"
        onClick={choose}
      >
        {tr(filters[filter]!)}
        <AssetGenImage src="assets/images/ic_filter.webp" className="size-24" />
      </button>
      <VomoListView list={list} className="grid grid-cols-3 gap-6 px-16" end={<i className="h-32 shrink-0" />}>
        {(moment) => <Tile moment={moment} onClick={() => void openMoment(moment)} />}
      </VomoListView>
    </>
  )
}

const Tile = ({ moment, onClick }: { moment: DynamicListBeanModel; onClick: () => void }) => (
  <button className="size-110 overflow-clip rounded-w-16 bg-white/10" onClick={onClick}>
    <MomentCover moment={moment} size={110} play="size-32" />
    <time
      dir="ltr"
      className="absolute inset-x-0 bottom-0 bg-linear-to-b from-transparent to-black/80 px-8 pt-8 pb-4 text-start text-white/80 sp-12"
    >
      {formatTimeString(moment.createTime).slice(0, 10)}
    </time>
  </button>
)

const icons: readonly (AssetImage | undefined)[] = [
  undefined,
  'assets/images/dynamic_filter_public.webp',
  'assets/images/dynamic_filter_what.webp',
]

const FilterDialog = ({ index, onChoose }: { index: number; onChoose: (index: number) => void }) => (
  <div role="radiogroup" aria-label={tr('Filter')} className="flex flex-col gap-8 px-24">
    {filters.map((filter, i) => (
      <button
        key={filter}
        role="radio"
        aria-checked={i === index}
        className="flex h-56 items-center gap-8 font-bold sp-15"
        onClick={() => onChoose(i)}
      >
        {icons[i] && <AssetGenImage src={icons[i]} className="size-22" />}
        <span className="grow text-start">{tr(filter)}</span>
        <AssetGenImage
          src={i === index ? 'assets/images/login_chek.webp' : 'assets/images/login_unchek.webp'}
          className="size-24"
        />
      </button>
    ))}
  </div>
)
