import { anyJson } from '../../../../../model/record'
import { overlay } from '../../../../../overlay/overlay'
import { longLinkGlobalUserHandlerProvider } from '../../../../../services/long_link/long_link_global_user_handler'
import { isGivingProvider } from '../../../../../services/room_manager/gift_panel/is_giving'
import { keyboardVisibleStateProvider } from '../../../../../services/state_manager/keyboard_visible_state'
import { StateObject } from '../../../../../state/state_object'
import { fetched } from '../../../../../utils/wait'

/** Shows each badge that the user earns, in its turn: not while he gives gifts, types, or has a dialog open. */
export class EarnedBadges extends StateObject<void> {
  readonly #waiting: unknown[] = []
  #isShowing = false

  build(): void {
    const earn = (badge: unknown) => {
      this.#waiting.push(badge)
      void this.#showNext()
    }
    this.onDispose(longLinkGlobalUserHandlerProvider().addSubscriber('GlobalCommonReceiveBadgeEvent', anyJson, earn))
    for (const business of [isGivingProvider(), keyboardVisibleStateProvider(), overlay])
      this.onDispose(business.listen(() => void this.#showNext()))
  }

  get #mustWait(): boolean {
    return this.isDisposed || isGivingProvider().state || keyboardVisibleStateProvider().state || overlay.isShowing()
  }

  async #showNext() {
    if (this.#isShowing || !this.#waiting.length || this.#mustWait) return
    this.#isShowing = true
    const { showEarnedBadge } = await fetched(() => import('./show_earned_badge'))
    while (this.#waiting.length && !this.#mustWait) await showEarnedBadge(this.#waiting.shift())
    this.#isShowing = false
  }
}
export const earnedBadgesProvider = EarnedBadges.provider('earnedBadgesProvider')
