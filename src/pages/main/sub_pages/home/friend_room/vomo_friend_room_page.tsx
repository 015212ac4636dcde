import { useState } from 'react'
import type { FriendRoomModel } from '#/model/home/home_list_model'
import { friendRoomControllerProvider } from '#/pages/main/sub_pages/home/friend_room_controller'
import { myUserInfoProvider } from '#/services/state_manager/my_user_info'
import { useReload, useWatch } from '#/state/use_state_object'
import { type Text, tr } from '#/utils/translate'
import { Loaded } from '#/widgets/list_view/loaded'
import { Outlines } from '#/widgets/list_view/outlines'
import { VomoListView } from '#/widgets/list_view/vomo_list_view'
import { TabBar } from '#/widgets/tab_bar'
import { TabPager } from '#/widgets/tab_pager'
import { VomoCommonBGView } from '#/widgets/vomo_common_bg_view'
import { VomoSimpleAppBar } from '#/widgets/vomo_simple_app_bar'
import { relatedHistoryDataProvider } from './related_history_data'
import { RoomCard } from './room_card'

/** Page with the rooms where friends are, and with those that the user has visited recently. */
export function VomoFriendRoomPage() {
  const [tab, setTab] = useState(0)
  return (
    <VomoCommonBGView>
      <VomoSimpleAppBar titleStr={tr('Friend Room')} />
      <TabBar
        tabs={[tr('Friends are playing'), tr('Recent Footprints')]}
        index={tab}
        onIndexChange={setTab}
        className="h-44"
        tabClassName="h-full w-1/2 truncate px-8 text-white/60 sp-14 aria-selected:font-semibold aria-selected:text-white"
        mark="h-2 w-32 rounded-full bg-golden"
      />
      <TabPager index={tab} onIndexChange={setTab}>
        <VomoFriendRoomView />
        <FootprintsView />
      </TabPager>
    </VomoCommonBGView>
  )
}

function VomoFriendRoomView() {
  const friends = friendRoomControllerProvider()
  const myRoomId = useWatch(myUserInfoProvider()).value?.userBaseInfo.roomId
  useReload(friends)
  return (
    <div className="flex min-h-0 grow flex-col overflow-y-auto pb-safe">
      <Loaded of={friends} loading={<Outlines />}>
        {(rooms) =>
          rooms.map((room) => (
            <RoomCard
              key={`${room.roomId} ${room.uid}`}
              {...room}
              fromUid={room.uid}
              picture={room.avatar}
              note={room.roomId === myRoomId ? room.roomDesc : reasonOf(room)}
            />
          ))
        }
      </Loaded>
    </div>
  )
}

const FootprintsView = () => (
  <VomoListView list={relatedHistoryDataProvider()} className="pb-safe">
    {({ roomId, uid, cover, title, inMicNum }) => (
      <RoomCard roomId={roomId} fromUid={uid} picture={cover} title={title} inMicNum={inMicNum} />
    )}
  </VomoListView>
)

/**
 * Texts that say why a room is in the list of friends' rooms, by the `type` of the entry. For other types, see
 * `reasonOf`.
 */
const reasons: Record<number, Text> = { 1: 'Friend Room', 2: 'Focus on the room', 3: 'My room' }
const reasonOf = ({ type }: FriendRoomModel) => tr(reasons[type] ?? 'My attention')
