/*
 * Stacks a button for past parties, the list of current and upcoming ones, and a button for the
 * room's owner. Both lists are drawn by the same component, and the room id together with the
 * history flag picks the list object. Planning a party and showing the list meet in that object:
 * the planner's button refreshes it, and the list view shows the result.
 */
import type { GamePartyModel } from '#/model/home/game_party'
import { UserRoomIdentity } from '#/model/room/room_info'
import { openPartyPlanner } from '#/pages/game/party/open_party_planner'
import { roomIdentifyProvider } from '#/services/room_manager/room_identify'
import { useWatch } from '#/state/use_state_object'
import { tr } from '#/utils/translate'
import { AssetGenImage } from '#/widgets/asset_gen_image'
import { VomoEmberButton } from '#/widgets/buttons/vomo_gold_button'
import { VomoBottomFloatDialog } from '#/widgets/dialogs/vomo_bottom_float_dialog'
import { VomoListView } from '#/widgets/list_view/vomo_list_view'
import { VomoNoMoreInformationWidget } from '#/widgets/list_view/vomo_no_more_information_widget'
import { GamePartyItem } from './game_party_item'
import { roomPartyListProvider } from './room_party_list'

interface Props {
  roomId: string
}

/** The current and upcoming parties of a room, and a button that shows the past ones. Fills its parent. */
export const VomoVoiceRoomPartyWidget = ({ roomId }: Props) => (
  <div className="flex size-full flex-col">
    <button
      className="flex h-40 shrink-0 items-center justify-between px-16 text-white/60 sp-13"
      onClick={() => showHistory(roomId)}
    >
      {tr('History Party')}
      <AssetGenImage src="assets/images/icon_morearrow.webp" matchTextDirection className="size-16" />
    </button>
    <Parties roomId={roomId} isHistory={false} />
    <PlanButton roomId={roomId} />
  </div>
)

/** Lets the owner of the room plan a party. */
function PlanButton({ roomId }: Props) {
  // Other roles get no button, and neither does an owner whose role isn't loaded yet, as the value
  // is then not equal to owner.
  const isOwner = useWatch(roomIdentifyProvider(roomId)).value === UserRoomIdentity.owner
  const plan = async () => {
    // The list is loaded again only if the planner reports success. Passing false picks the list
    // shown above the button, and the past parties aren't requested again.
    if (await openPartyPlanner()) await roomPartyListProvider(roomId, false).refresh()
  }
  return (
    isOwner && (
      <footer className="shrink-0 px-16 pt-12 pb-[calc(16*var(--w)+env(safe-area-inset-bottom))]">
        <VomoEmberButton className="w-full" onClick={plan}>
          {tr('Create Party')}
        </VomoEmberButton>
      </footer>
    )
  )
}

/**
 * The past parties are first asked for when this dialog draws its content, so a user who never
 * opens it causes no request for them.
 */
const showHistory = (roomId: string) =>
  void VomoBottomFloatDialog.show(
    <div className="flex size-full flex-col">
      <Parties roomId={roomId} isHistory />
    </div>,
    'h-660',
    { title: tr('History Party'), showMore: false, scroll: false },
  )

/**
 * The flag chooses both the list and the way its rows are drawn, and the two must agree. Past
 * parties drawn with item would get the colours meant for the room's own list.
 */
const Parties = ({ roomId, isHistory }: Props & { isHistory: boolean }) => (
  <VomoListView
    list={roomPartyListProvider(roomId, isHistory)}
    className="px-16"
    outline="mb-12 h-300 rounded-w-16"
    end={<VomoNoMoreInformationWidget />}
  >
    {isHistory ? pastItem : item}
  </VomoListView>
)
/**
 * Both row functions stand outside the components, so the list view gets the same function at each
 * redraw.
 */
const item = (party: GamePartyModel) => <GamePartyItem party={party} isHistory={false} />
const pastItem = (party: GamePartyModel) => <GamePartyItem party={party} isHistory />
