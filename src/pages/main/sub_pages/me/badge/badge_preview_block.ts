import { jsonObject } from '#/model/record'
import { longLinkGlobalUserHandlerProvider } from '#/services/long_link/handlers/long_link_global_user_handler'
import { StateObject } from '#/state/state_object'
import { makeTaskQueue } from '#/utils/async_tasks'
import { retryImport } from '#/utils/wait'
import { whenUserIsFree } from '#/utils/when_user_is_free'

/**
 * Shows a dialog for each badge that the user earns, one after the other. Each waits until the user isn't busy, for
 * example with a gift or another dialog.
 */
export class BadgePreviewBlock extends StateObject<void> {
  readonly #enqueue = makeTaskQueue()

  build(): void {
    const earn = (badge: unknown) => void this.#enqueue(() => this.#show(badge))
    this.onDispose(longLinkGlobalUserHandlerProvider().addSubscriber('GlobalCommonReceiveBadgeEvent', jsonObject, earn))
  }

  async #show(badge: unknown) {
    const { showEarnedBadge } = await retryImport(() => import('./show_earned_badge'))
    await whenUserIsFree()
    if (!this.isDisposed) await showEarnedBadge(badge)
  }
}
export const badgePreviewBlockProvider = BadgePreviewBlock.provider('badgePreviewBlockProvider')
