import { useWatch } from '../../state/use_state_object'
import { PagedItems } from '../../widgets/list_view/paged_items'
import { VomoRefresh } from '../../widgets/vomo_refresh'
import { partyListProvider } from './party_list'
import { VomoPartyElementCard } from './vomo_party_element_card'

const grid = 'grid grid-cols-2 gap-12 px-16'

/** The rooms of a country or, without one, of all. */
export function VomoPartyListWidget({ country }: { country: string | null }) {
  const list = partyListProvider(country)
  const rooms = useWatch(list, ({ value }) => value?.items)
  return (
    <VomoRefresh onRefresh={() => list.refresh()} className="gap-12 pb-120">
      {!!rooms?.length && (
        <div className={grid}>
          {rooms.slice(0, 2).map((room) => (
            <VomoPartyElementCard key={room.roomId} room={room} />
          ))}
        </div>
      )}
      <PagedItems
        list={list}
        from={2}
        className={grid}
        loading={
          <span className="m-auto size-36 animate-spin rounded-full border-3 border-white/80 border-t-transparent" />
        }
      >
        {(room) => <VomoPartyElementCard room={room} />}
      </PagedItems>
    </VomoRefresh>
  )
}
