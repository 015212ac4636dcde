/*
 * Lays the result of a search over the page that made it, with one button to open what was found
 * and one to close the page. The same `match` goes to the card and to `open`, and both go by its
 * `matchType`, so the button opens what the card shows.
 */
import type { DynamicMatchModel } from '#/model/dynamic/dynamic_list'
import { openMoment } from '#/pages/main/sub_pages/dynamic/moment'
import { router } from '#/router/app_router'
import { usePage } from '#/router/page_stack'
import { MeHomePageRoute } from '#/router/routes'
import { roomManagerProvider } from '#/services/room_manager/room_manager'
import { tr } from '#/utils/translate'
import { AssetGenImage } from '#/widgets/asset_gen_image'
import { VomoGoldButton } from '#/widgets/buttons/vomo_gold_button'
import { VomoIconButton } from '#/widgets/buttons/vomo_icon_button'
import { MatchType, VomoDynamicMatchWidget } from './vomo_dynamic_match_widget'

/** Opens the room, the profile or the post that was found. */
function open({ homeRoomDTO: room, userBaseInfo: user, invitation: moment, matchType }: DynamicMatchModel): void {
  // Each case needs both its type and its data, so at most one of them applies. With type 2, for
  // example, only the profile opens, even if a room is present too. If the data for the type is
  // absent, a tap does nothing.
  if (matchType === MatchType.room && room) void roomManagerProvider().tryEnterRoom(room.roomId)
  if (matchType === MatchType.user && user) void router.push(MeHomePageRoute({ userUid: user.uid, isPopChat: false }))
  if (matchType === MatchType.moment && moment) void openMoment({ id: moment.id })
}

/** Shows the user, room or post that was found, with a button to open it. */
export function VomoDynamicMatchResultPage({ match }: { match: DynamicMatchModel }) {
  // The result is rendered inside the page of the search and not pushed as a page of its own, so
  // closing it leaves the search as well.
  const page = usePage()
  return (
    <div className="absolute inset-0 isolate flex flex-col items-center gap-24 overflow-y-auto pt-[calc(44*var(--w)+env(safe-area-inset-top))] pb-[calc(16*var(--w)+env(safe-area-inset-bottom))] transition-opacity duration-300 starting:opacity-0">
      <AssetGenImage src="assets/images/match_result_bg.webp" className="fixed inset-0 -z-1 size-full" />
      <VomoDynamicMatchWidget match={match} />
      <VomoGoldButton className="shrink-0" onClick={() => open(match)}>
        {tr('Go and have a look')}
      </VomoGoldButton>
      <VomoIconButton
        icon="assets/images/match_result_close.webp"
        label={tr('Close')}
        className="size-32"
        onClick={() => page.close()}
      />
    </div>
  )
}
