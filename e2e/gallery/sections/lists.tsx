import { useState } from 'react'
import { VomoEmberButton } from '#/widgets/buttons/vomo_gold_button'
import { PagedItems } from '#/widgets/list_view/paged_items'
import { PagingController } from '#/widgets/list_view/paging_controller'
import { VomoEmptyDataWidget } from '#/widgets/list_view/vomo_empty_data_widget'
import { VomoFetchMoreIndicator } from '#/widgets/list_view/vomo_fetch_more_indicator'
import { VomoListView } from '#/widgets/list_view/vomo_list_view'
import { VomoNothingWidget } from '#/widgets/list_view/vomo_nothing_widget'
import { VomoRefresh } from '#/widgets/list_view/vomo_refresh'
import type { Examples } from '../gallery'

type Kind = 'long' | 'empty' | 'failing' | 'failing later' | 'waiting'

class NumberList extends PagingController<number> {
  constructor(readonly kind: Kind) {
    super()
  }
  idOf = (number: number) => number
  protected async load(page: number) {
    await new Promise((resolve) => setTimeout(resolve, this.kind === 'waiting' ? 1e9 : 300))
    if (this.kind === 'failing' || (this.kind === 'failing later' && page === 2))
      throw new Error('No network, on purpose')
    return this.kind === 'empty' ? [] : Array.from({ length: page === 4 ? 7 : 20 }, (_, i) => page * 20 + i - 19)
  }
}
const numberListProvider = NumberList.provider('numberListProvider')

const Row = ({ number }: { number: number }) => {
  if (number === 5) throw new Error('Broken on purpose')
  return <p className="border-white/10 border-b px-16 py-12">{number}</p>
}

const List = ({ kind }: { kind: Kind }) => (
  <div className="flex h-400 flex-col rounded-w-12 bg-white/5">
    <VomoListView list={numberListProvider(kind)} end={<p className="py-12 text-center">The end</p>}>
      {(number) => <Row number={number} />}
    </VomoListView>
  </div>
)

export default {
  VomoListView: () => <List kind="long" />,
  'VomoListView that loads': () => <List kind="waiting" />,
  'VomoListView without items': () => <List kind="empty" />,
  'VomoListView that fails': () => <List kind="failing" />,
  'VomoListView whose second page fails': () => <List kind="failing later" />,
  'PagedItems from the end, as in a chat': () => (
    <div className="flex h-240 flex-col-reverse overflow-y-auto rounded-w-12 bg-white/5">
      <PagedItems list={numberListProvider('long')} className="flex flex-col-reverse">
        {(number) => <Row number={number} />}
      </PagedItems>
    </div>
  ),
  VomoRefresh: () => (
    <div className="flex h-160 flex-col rounded-w-12 bg-white/5">
      <VomoRefresh className="p-16">Pull me</VomoRefresh>
    </div>
  ),
  VomoFetchMoreIndicator: () => {
    const [count, setCount] = useState(1)
    return (
      <div className="flex h-240 flex-col rounded-w-12 bg-white/5">
        <VomoFetchMoreIndicator className="p-16" fetchAction={async () => setCount(count + 1)}>
          {`Fetched ${count} `.repeat(count)}
        </VomoFetchMoreIndicator>
      </div>
    )
  },
  VomoEmptyDataWidget: () => (
    <VomoEmptyDataWidget image="assets/images/room_music_empty.webp" text="The playlist is empty">
      <VomoEmberButton className="h-40 w-157">Go to add</VomoEmberButton>
    </VomoEmptyDataWidget>
  ),
  VomoNothingWidget: () => <VomoNothingWidget />,
} satisfies Examples
