import type { ReactNode } from 'react'
import { type Close, overlay } from '#/overlay/overlay'
import { screenTopEffectEnabledControllerProvider } from '#/services/room_manager/gift/effect_switches'
import { wait } from '#/utils/wait'
import { LongLinkHandler } from './long_link_handler'

type Banner = (close: Close<void>) => ReactNode

/** Milliseconds after which a banner is closed, even if it hasn't called `close`. Then the next one is shown. */
const LONGEST = 20_000
const MOST_WAITING = 30

/**
 * The channel with pushes for all users of the app. Also shows the banners of all features at the top of the screen,
 * one at a time.
 */
export class LongLinkGlobalHandler extends LongLinkHandler {
  protected readonly channel = 'global'
  readonly #banners: Banner[] = []
  #isPlaying = false
  #pause: Promise<unknown> | undefined

  override build(): boolean {
    this.#banners.length = 0
    return super.build()
  }

  /**
   * Queues a banner, unless the user has switched banners off. The banner must call `close` when it has played. If more
   * than 30 are waiting, the oldest one is dropped.
   */
  addBarrage(banner: Banner): void {
    if (!screenTopEffectEnabledControllerProvider().isOn) return
    this.#banners.push(banner)
    if (this.#banners.length > MOST_WAITING) this.#banners.shift()
    if (!this.#isPlaying) void this.#play()
  }

  /** Shows no new banner for 5 seconds. The current one continues. Called when the user enters a room. */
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
