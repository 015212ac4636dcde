import type { GamePartyModel } from '#/model/home/game_party'
import { VomoListView } from '#/widgets/list_view/vomo_list_view'
import { VomoNoMoreInformationWidget } from '#/widgets/list_view/vomo_no_more_information_widget'
import { PartyAction } from '#/widgets/party/party_action'
import { PartyCard } from '#/widgets/party/party_card'
import { gamePartyListProvider } from './game_party_list'

/** List view of the parties of one `PartyKind`. */
export const GamePartyNowPage = ({ type }: { type: number }) => (
  <VomoListView
    list={gamePartyListProvider(type)}
    className="px-16"
    outline="mb-12 h-300 rounded-w-16"
    end={<VomoNoMoreInformationWidget />}
  >
    {item}
  </VomoListView>
)

const item = (party: GamePartyModel) => (
  <PartyCard party={party}>
    <PartyAction party={party} />
  </PartyCard>
)
