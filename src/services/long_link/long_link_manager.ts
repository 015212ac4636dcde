import { StateObject } from '#/state/state_object'
import { longLinkGameHandlerProvider, longLinkGameUserHandlerProvider } from './handlers/long_link_game_handler'
import { longLinkGlobalHandlerProvider } from './handlers/long_link_global_handler'
import { longLinkGlobalLobbyHandlerProvider } from './handlers/long_link_global_lobby_handler'
import { longLinkGlobalUserHandlerProvider } from './handlers/long_link_global_user_handler'

const ofEveryUser = [
  longLinkGlobalLobbyHandlerProvider,
  longLinkGlobalUserHandlerProvider,
  longLinkGlobalHandlerProvider,
  longLinkGameHandlerProvider,
  longLinkGameUserHandlerProvider,
]

/** Keeps the channels subscribed that a user needs everywhere in the app. The main page keeps this object alive. */
export class LongLinkManager extends StateObject<void> {
  build(): void {
    for (const provider of ofEveryUser) this.onDispose(provider().listen())
  }
}
export const longLinkManagerProvider = LongLinkManager.provider('longLinkManagerProvider')
