import { type ReactNode, useState } from 'react'
import type { AsyncStateObject } from '#/state/state_object'
import { useWatch } from '#/state/use_state_object'
import { tr } from '#/utils/translate'
import { Loaded } from '#/widgets/list_view/loaded'
import { Outlines } from '#/widgets/list_view/outlines'
import { VomoNothingWidget } from '#/widgets/list_view/vomo_nothing_widget'
import { TabBar } from '#/widgets/tab_bar'
import { TabPager } from '#/widgets/tab_pager'
import { RoomHit } from './room_hit'
import { roomHitsProvider, userHitsProvider } from './search_hits'
import { UserHit } from './user_hit'

const [ROOM, USER] = [0, 1]

/** Tabs with the rooms and the users that were found. The users are shown first, unless only rooms were found. */
export function SearchResultPage({ keyword }: { keyword: string }) {
  const [chosen, setTab] = useState<number>()
  const isNobody = useWatch(userHitsProvider(keyword)).value?.length === 0
  const rooms = useWatch(isNobody ? roomHitsProvider(keyword) : undefined)?.value
  const tab = chosen ?? (rooms?.length ? ROOM : USER)
  return (
    <>
      <TabBar
        tabs={[tr('Room'), tr('User')]}
        index={tab}
        onIndexChange={setTab}
        className="h-40 px-4"
        tabClassName="h-full px-12 text-white/60 sp-16 aria-selected:font-bold aria-selected:text-white"
        mark="h-3 w-20 rounded-full bg-golden"
      />
      <TabPager index={tab} onIndexChange={setTab}>
        <Hits hits={roomHitsProvider(keyword)}>{(room) => <RoomHit key={room.roomId} room={room} />}</Hits>
        <Hits hits={userHitsProvider(keyword)}>{(user) => <UserHit key={user.uid} user={user} />}</Hits>
      </TabPager>
    </>
  )
}

interface HitsProps<T> {
  hits: AsyncStateObject<readonly T[]>
  children: (hit: T) => ReactNode
}

function Hits<T>({ hits, children }: HitsProps<T>) {
  return (
    <div className="flex grow flex-col overflow-y-auto pb-safe">
      <Loaded of={hits} loading={<Outlines height="h-92" />} empty={<VomoNothingWidget />}>
        {(found) => found.map(children)}
      </Loaded>
    </div>
  )
}
