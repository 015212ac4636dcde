import type { ReactNode } from 'react'
import { type Close, overlay } from '#/overlay/overlay'
import { screenTopEffectEnabledControllerProvider } from '#/services/room_manager/gift/effect_switches'
import { wait } from '#/utils/wait'
import { LongLinkHandler } from './long_link_handler'

type Banner = (close: Close<void>) => ReactNode

/** Longest time that a banner is shown, in milliseconds. Then the next one follows. */
const LONGEST = 20_000
const MOST_WAITING = 30

/** The channel for all users. Also shows the banners of all features at the top of the screen, one at a time. */
export class LongLinkGlobalHandler extends LongLinkHandler {
  protected readonly channel = 'global'
  readonly #banners: Banner[] = []
  #isPlaying = false
  #pause: Promise<unknown> | undefined

  override build(): boolean {
    this.#banners.length = 0
    return super.build()
  }

  /** Queues a banner, unless the user has switched banners off. The banner calls `close` when it has played. */
  addBarrage(banner: Banner): void {
    if (!screenTopEffectEnabledControllerProvider().isOn) return
    this.#banners.push(banner)
    if (this.#banners.length > MOST_WAITING) this.#banners.shift()
    if (!this.#isPlaying) void this.#play()
  }

  /** Holds back the next banners for five seconds. Called when the user enters a room. */
  stopPlay(): void {
    this.#pause = wait(5000)
  }

  async #play(): Promise<void> {
    this.#isPlaying = true
    for (;;) {
      await this.#pause
      const banner = this.#banners.shift()
      if (!banner || this.isDisposed) break
      const shown = overlay.show(banner, {
        alignment: 'top',
        maskColor: 'transparent',
        touchThrough: true,
        clickMaskDismiss: false,
        backDismiss: false,
        animation: 'none',
        anyPage: true,
      })
      const end = this.onDispose(shown.close)
      await Promise.race([shown, wait(LONGEST)])
      end()
    }
    this.#isPlaying = false
  }
}
export const longLinkGlobalHandlerProvider = LongLinkGlobalHandler.provider('longLinkGlobalHandlerProvider')
