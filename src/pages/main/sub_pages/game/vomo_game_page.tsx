import { overlay } from '#/overlay/overlay'
import { VomoGamePartyPage } from '#/pages/game/party/vomo_game_party_page'
import { router } from '#/router/app_router'
import { GamePartyCreatPageRoute } from '#/router/routes'
import { HomeApi } from '#/services/api/home_api'
import { reportFailure } from '#/utils/report_failure'
import { tr } from '#/utils/translate'
import { AssetGenImage } from '#/widgets/asset_gen_image'

/** The parties, with a way to plan one. */
export const VomoGamePage = () => (
  <div className="relative flex min-h-0 grow flex-col">
    <VomoGamePartyPage />
    <button
      aria-label={tr('Create Party')}
      className="absolute! end-10 bottom-[calc(84*var(--w)+env(safe-area-inset-bottom))] flex size-54 items-center justify-center rounded-full bg-linear-to-br from-main-deep to-[#ff6a3d] shadow-lg shadow-black/40 transition-[scale] active:scale-92"
      onClick={planParty}
    >
      <AssetGenImage src="assets/images/ic_outline_plus_white.webp" className="size-28" />
    </button>
  </div>
)

async function planParty(): Promise<void> {
  try {
    if (await overlay.loadingWhile(HomeApi.partyPreCheck())) void router.push(GamePartyCreatPageRoute())
  } catch (error) {
    reportFailure('api_request_failed', 'partyPreCheck error', error)
  }
}
