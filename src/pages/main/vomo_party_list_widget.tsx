import { useWatch } from '../../state/use_state_object'
import { More } from '../../widgets/list_view/paged_items'
import { whenEmptyData } from '../../widgets/list_view/vomo_empty_data_widget'
import { VomoFailedWidget } from '../../widgets/list_view/vomo_failed_widget'
import { VomoRefresh } from '../../widgets/vomo_refresh'
import { partyListProvider } from './party_list'
import { VomoPartyElementCard } from './vomo_party_element_card'

const grid = 'grid grid-cols-2 gap-12 px-16'

/** The rooms of a country or, without one, of all. */
export function VomoPartyListWidget({ country }: { country: string | null }) {
  const list = partyListProvider(country)
  const state = useWatch(list)
  const { items, next } = state.value ?? {}
  return (
    <VomoRefresh onRefresh={() => list.refresh()} className="pb-120">
      {whenEmptyData(
        { ...state, value: items },
        (rooms) => {
          const cards = rooms.map((room) => <VomoPartyElementCard key={room.roomId} room={room} />)
          return (
            <>
              <div className={grid}>{cards.slice(0, 2)}</div>
              <div className={`${grid} mt-12`}>{cards.slice(2)}</div>
              {next && <More list={list} />}
            </>
          )
        },
        {
          ...(state.error !== undefined && { error: () => <VomoFailedWidget onRetry={() => list.refresh()} /> }),
          loading: () => (
            <span className="m-auto size-36 animate-spin rounded-full border-3 border-white/80 border-t-transparent" />
          ),
        },
      )}
    </VomoRefresh>
  )
}
