import { anyJson } from '#/model/record'
import { authenticationUIDProvider } from '#/services/state_manager/authentication_state'
import { gameInfoStateProvider } from '#/services/state_manager/game_info_state'
import { LongLinkHandler } from './long_link_handler'

/** A channel with pushes for web games. Passes each `FruitMachineEvent` to the game that the user has open. */
abstract class Game extends LongLinkHandler {
  constructor() {
    super()
    this.on('FruitMachineEvent', anyJson, (payload, { event }) => {
      gameInfoStateProvider().state = { event, payload }
    })
  }
}

export class LongLinkGameHandler extends Game {
  protected readonly channel = 'game'
}
export const longLinkGameHandlerProvider = LongLinkGameHandler.provider('longLinkGameHandlerProvider')

export class LongLinkGameUserHandler extends Game {
  protected get channel(): string {
    return `game:${authenticationUIDProvider().value}`
  }
}
export const longLinkGameUserHandlerProvider = LongLinkGameUserHandler.provider('longLinkGameUserHandlerProvider')
