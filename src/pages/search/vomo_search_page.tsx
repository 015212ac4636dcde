import { useWatch } from '#/state/use_state_object'
import { VomoCommonBGView } from '#/widgets/vomo_common_bg_view'
import { SearchDefaultPage } from './search_default_page'
import { SearchPageTitleBar } from './search_page_title_bar'
import { searchPageVMProvider } from './search_page_vm'
import { SearchResultPage } from './search_result_page'

/** Finds rooms and users by name or number. */
export function VomoSearchPage() {
  const { keyword } = useWatch(searchPageVMProvider())
  return (
    <VomoCommonBGView>
      <SearchPageTitleBar />
      {keyword ? <SearchResultPage keyword={keyword} /> : <SearchDefaultPage />}
    </VomoCommonBGView>
  )
}
