import { useWatch } from '#/state/use_state_object'
import { tr } from '#/utils/translate'
import { VomoIconButton } from '#/widgets/buttons/vomo_icon_button'
import { searchHistoryProvider } from './search_history'
import { searchPageVMProvider } from './search_page_vm'

/** The search history. A tap on a keyword searches for it again. */
export function SearchDefaultPage() {
  const { value: keywords } = useWatch(searchHistoryProvider())
  if (!keywords?.length) return null
  return (
    <section className="px-16">
      <div className="flex h-40 items-center justify-between">
        <h2 className="font-semibold sp-16">{tr('History')}</h2>
        <VomoIconButton
          icon="assets/images/ic_outline_delete.webp"
          label={tr('Delete')}
          className="size-20"
          onClick={() => void searchHistoryProvider().clearHistory()}
        />
      </div>
      <ul className="mt-8 flex max-h-152 flex-wrap gap-8 overflow-clip">
        {keywords.map((keyword) => (
          <li key={keyword} className="max-w-full">
            <button
              dir="auto"
              className="h-32 max-w-full truncate rounded-full bg-white/10 px-16 text-white/90 sp-13"
              onClick={() => searchPageVMProvider().doSearch(keyword)}
            >
              {keyword}
            </button>
          </li>
        ))}
      </ul>
    </section>
  )
}
