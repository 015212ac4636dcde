import { RocketGameModel } from '#/model/room/rocket_game'
import { canShowPrizeNotification } from '#/services/long_link/addressee'
import { longLinkGlobalHandlerProvider } from '#/services/long_link/handlers/long_link_global_handler'
import { longLinkGlobalLobbyHandlerProvider } from '#/services/long_link/handlers/long_link_global_lobby_handler'
import { deviceDataProvider } from '#/services/state_manager/device_data'
import { lifecycleStateProvider } from '#/services/state_manager/phone/lifecycle_state'
import { StateObject } from '#/state/state_object'
import { retryImport } from '#/utils/wait'

/**
 * Shows a banner for each rocket that is launched in any room, whatever page is open. Skips rockets that are announced
 * only in other countries, and those launched while the application is in the background.
 */
export class RocketNotices extends StateObject<void> {
  build(): void {
    const lobby = longLinkGlobalLobbyHandlerProvider()
    this.onDispose(lobby.addSubscriber('RoomBigRocketPrizeEvent', RocketGameModel, announce))
  }
}
export const rocketNoticesProvider = RocketNotices.provider('rocketNoticesProvider')

async function announce(rocket: RocketGameModel) {
  if (lifecycleStateProvider().isInBackground || deviceDataProvider().state?.isVersionAuditing) return
  if (!canShowPrizeNotification(rocket)) return
  const { RocketGameAnimation } = await retryImport(() => import('./rocket_game_animation'))
  longLinkGlobalHandlerProvider().addBarrage((close) => <RocketGameAnimation rocket={rocket} close={close} />)
}
