import { jsonObject } from '#/model/record'
import { longLinkGlobalUserHandlerProvider } from '#/services/long_link/handlers/long_link_global_user_handler'
import { StateObject } from '#/state/state_object'
import { inTurn } from '#/utils/sharing'
import { fetched } from '#/utils/wait'
import { whenFree } from '#/utils/when_free'

/** Shows each badge that the user earns, in its turn. */
export class BadgePreviewBlock extends StateObject<void> {
  readonly #inTurn = inTurn()

  build(): void {
    const earn = (badge: unknown) => void this.#inTurn(() => this.#show(badge))
    this.onDispose(longLinkGlobalUserHandlerProvider().addSubscriber('GlobalCommonReceiveBadgeEvent', jsonObject, earn))
  }

  async #show(badge: unknown) {
    const { showEarnedBadge } = await fetched(() => import('./show_earned_badge'))
    await whenFree()
    if (!this.isDisposed) await showEarnedBadge(badge)
  }
}
export const badgePreviewBlockProvider = BadgePreviewBlock.provider('badgePreviewBlockProvider')
