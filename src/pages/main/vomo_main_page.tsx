import { longLinkManagerProvider } from '../../services/long_link/long_link_manager'
import { useWatch } from '../../state/use_state_object'
import { VomoCommonBGView } from '../../widgets/vomo_common_bg_view'
import { partyListProvider } from './party_list'
import { VomoPartyElementCard } from './vomo_party_element_card'

export function VomoMainPage(_: { isNewUser: boolean }) {
  useWatch(longLinkManagerProvider())
  const { value: rooms = [] } = useWatch(partyListProvider())
  return (
    <VomoCommonBGView>
      <div className="grid grid-cols-2 gap-12 overflow-y-auto px-16 pt-safe pb-120">
        {rooms.map((room) => (
          <VomoPartyElementCard key={room.roomId} room={room} />
        ))}
      </div>
    </VomoCommonBGView>
  )
}
