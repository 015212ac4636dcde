import { useState } from 'react'
import { openPartyPlanner } from '#/pages/game/party/open_party_planner'
import { PartyTab, VomoGamePartyPage } from '#/pages/game/party/vomo_game_party_page'
import { tr } from '#/utils/translate'
import { AssetGenImage } from '#/widgets/asset_gen_image'

/** List of parties, with a button to plan one. */
export function VomoGamePage() {
  const [tab, setTab] = useState<number>(PartyTab.now)
  const plan = async () => {
    if (await openPartyPlanner()) setTab(PartyTab.new)
  }
  return (
    <div className="relative flex min-h-0 grow flex-col">
      <VomoGamePartyPage tab={tab} onTabChange={setTab} />
      <button
        aria-label={tr('Create Party')}
        className="absolute! end-10 bottom-[calc(84*var(--w)+env(safe-area-inset-bottom))] flex size-54 items-center justify-center rounded-full bg-linear-to-br from-main-deep to-[#ff6a3d] shadow-lg shadow-black/40 transition-[scale] active:scale-92"
        onClick={plan}
      >
        <AssetGenImage src="assets/images/ic_outline_plus_white.webp" className="size-28" />
      </button>
    </div>
  )
}
