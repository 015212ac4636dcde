import type { HomeListModel } from '../../model/home/home_list_model'
import { Boundary } from '../../overlay/boundary'
import { deviceDataProvider } from '../../services/state_manager/device_data'
import { useWatch } from '../../state/use_state_object'
import { PagedItems } from '../../widgets/list_view/paged_items'
import { VomoRefresh } from '../../widgets/vomo_refresh'
import { friendRoomControllerProvider } from './friend_room_controller'
import { isInMainPageProvider } from './is_in_main_page'
import { partyListProvider } from './party_list'
import { VomoPartyBanner } from './vomo_party_banner'
import { VomoPartyElementCard } from './vomo_party_element_card'

const grid = 'grid grid-cols-2 gap-12 px-16'
const loading = (
  <span className="m-auto size-36 animate-spin rounded-full border-3 border-white/80 border-t-transparent" />
)
const card = (room: HomeListModel) => <VomoPartyElementCard room={room} />

/**
 * The rooms of a country or, without one, of all. Banners stand under the first two. The rooms of friends, which stand
 * above, come first: a list that moved under the finger would open another room.
 */
export function VomoPartyListWidget({ country }: { country: string | null }) {
  const list = partyListProvider(country)
  const rooms = useWatch(list, ({ value }) => value?.items)
  const isInPlace = useWatch(friendRoomControllerProvider(), ({ value }) => value !== undefined)
  const isInMainPage = useWatch(isInMainPageProvider())
  if (!isInPlace) return loading
  return (
    <VomoRefresh onRefresh={() => list.refresh()} className="pt-4 pb-120">
      {!!rooms?.length && (
        <>
          <div className={`mb-12 ${grid}`}>
            {rooms.slice(0, 2).map((room) => (
              <Boundary key={room.roomId}>{card(room)}</Boundary>
            ))}
          </div>
          {!deviceDataProvider().state?.isVersionAuditing && (
            <Boundary>
              <VomoPartyBanner
                position={1}
                period={isInMainPage ? 2000 : undefined}
                className="mx-16 -mt-2 mb-10 h-100"
              />
            </Boundary>
          )}
        </>
      )}
      <PagedItems list={list} from={2} className={grid} loading={loading}>
        {card}
      </PagedItems>
    </VomoRefresh>
  )
}
