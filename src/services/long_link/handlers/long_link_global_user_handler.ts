import { UserShutDownModel } from '#/model/me/user_shut_down'
import { anyJson, int, or, record } from '#/model/record'
import { showBan } from '#/services/http/refusal'
import { RocketWin } from '#/services/room_manager/rocket/rocket_win'
import { roomBindPhoneTipsControllerProvider } from '#/services/room_manager/tips/room_bind_phone_tips_controller'
import { AuthenticationController } from '#/services/state_manager/authentication_controller'
import { authenticationUIDProvider } from '#/services/state_manager/authentication_state'
import { gameBetAwardProvider } from '#/services/state_manager/game_bet_award'
import { VomoLogger } from '#/utils/logger/vomo_write_log'
import { retryImport } from '#/utils/wait'
import { LongLinkHandler } from './long_link_handler'

/** A push that makes the app show a hint to bind a phone number, for `displayDuration` milliseconds. */
class BindPhone extends record('BindPhone', { displayDuration: or(int, 300_000) }) {}

/** The channel for pushes that only the signed-in user gets. */
export class LongLinkGlobalUserHandler extends LongLinkHandler {
  constructor() {
    super()
    // A banned user is signed out even if `UserShutDownModel` can't parse the push.
    this.on('UserBlackListEvent', anyJson, () => void AuthenticationController.logout())
    this.on('UserBlackListEvent', UserShutDownModel, (ban) =>
      showBan({ tag: 'UserBanned', anyPage: true, permanent: true }, ban),
    )
    this.on('RoomGameBetAwardEvent', int, (award) => {
      gameBetAwardProvider().state = award
    })
    this.on('UserBindPhoneEvent', BindPhone, ({ displayDuration }) =>
      roomBindPhoneTipsControllerProvider().showFor(displayDuration),
    )
    this.on('RoomBigRocketWinnerEvent', RocketWin, async (win) => {
      const { showRocketWin } = await retryImport(() => import('#/services/room_manager/rocket/rocket_game_alert'))
      await showRocketWin(win)
    })
    this.on('UserUploadLogMsg', anyJson, () => void VomoLogger.uploadLog())
  }

  protected get channel(): string {
    return `global:${authenticationUIDProvider().value}`
  }
}
export const longLinkGlobalUserHandlerProvider = LongLinkGlobalUserHandler.provider('longLinkGlobalUserHandlerProvider')
