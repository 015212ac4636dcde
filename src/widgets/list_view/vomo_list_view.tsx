import { wait } from '#/utils/wait'
import { PagedItems, type PagedItemsProps } from './paged_items'
import { VomoRefresh } from './vomo_refresh'

/** Page that consists of one list. Pulling it down reloads the list. */
export const VomoListView = <T,>(props: PagedItemsProps<T>) => (
  <VomoRefresh headerHeight={60} onRefresh={() => props.list.fetchLatest().then(() => wait(600))}>
    <PagedItems {...props} />
  </VomoRefresh>
)
