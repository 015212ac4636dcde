import { useEffect, useState } from 'react'
import type { HomeListModel } from '#/model/home/home_list_model'
import { Boundary } from '#/overlay/boundary'
import { lazyPage } from '#/router/lazy_page'
import { useWatch } from '#/state/use_state_object'
import { importWhenIdle } from '#/utils/wait'
import { Outlines } from '#/widgets/list_view/outlines'
import { PagedItems } from '#/widgets/list_view/paged_items'
import { VomoRefresh } from '#/widgets/list_view/vomo_refresh'
import { friendRoomControllerProvider } from './friend_room_controller'
import { partyListProvider } from './party_list'
import { VomoPartyBanner } from './vomo_party_banner'
import { VomoPartyElementCard } from './vomo_party_element_card'

const grid = 'grid grid-cols-2 gap-12 px-16'
const outline = 'h-180 rounded-w-16'
const card = (room: HomeListModel) =>
  room.isGameSquare ? (
    <div className={`grid bg-white/5 ${outline}`}>
      <GameSquareCard />
    </div>
  ) : (
    <VomoPartyElementCard room={room} />
  )
const GameSquareCard = lazyPage(
  async () =>
    (await importWhenIdle(() => import('#/pages/main/sub_pages/game_square/vomo_game_square_element_card')))
      .GameSquareCard,
)

/** Milliseconds after which the list of rooms appears, even if the rooms of friends above it are still loading. */
const MAX_WAIT = 1000

/**
 * The rooms of `country`, or the hot rooms of all countries if it is null, with banners below the first two. The list
 * waits for the rooms of friends, which are shown above it. If it moved down later, the user might tap the wrong room.
 */
export function VomoPartyListWidget({ country }: { country: string | null }) {
  const list = partyListProvider(country)
  const rooms = useWatch(list, ({ value }) => value?.items)
  const hasFriends = useWatch(friendRoomControllerProvider(), ({ value, error }) => (value ?? error) !== undefined)
  const [isPatient, setPatient] = useState(true)
  useEffect(() => {
    const timer = setTimeout(() => setPatient(false), MAX_WAIT)
    return () => clearTimeout(timer)
  }, [])
  if (isPatient && !hasFriends) return <Outlines className={`pt-4 ${grid}`} place={outline} />
  return (
    <VomoRefresh onRefresh={() => list.fetchLatest()} className="pt-4 pb-120">
      {rooms && (
        <>
          <div className={`mb-12 ${grid}`}>
            {rooms.slice(0, 2).map((room) => (
              <Boundary key={list.idOf(room)}>{card(room)}</Boundary>
            ))}
          </div>
          <Boundary>
            <VomoPartyBanner position={1} period={2000} className="mx-16 -mt-2 mb-10 h-100" />
          </Boundary>
        </>
      )}
      <PagedItems list={list} from={2} className={grid} outline={outline}>
        {card}
      </PagedItems>
    </VomoRefresh>
  )
}
