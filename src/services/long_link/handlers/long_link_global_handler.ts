import type { ReactNode } from 'react'
import { type Close, overlay } from '#/overlay/overlay'
import { screenTopEffectEnabledControllerProvider } from '#/services/room_manager/gift/effect_switches'
import { wait } from '#/utils/wait'
import { LongLinkHandler } from './long_link_handler'

type Banner = (close: Close<void>) => ReactNode

/** Milliseconds after which a banner that hasn't closed makes room for the next. */
const LONGEST = 20_000
const MOST_WAITING = 30

/** What concerns everybody, and the banners about it at the top of the screen: one at a time, whichever feature they are of. */
export class LongLinkGlobalHandler extends LongLinkHandler {
  protected readonly channel = 'global'
  readonly #banners: Banner[] = []
  #isPlaying = false
  #pause: Promise<unknown> | undefined

  override build(): boolean {
    this.#banners.length = 0
    return super.build()
  }

  /** The banner calls `close` when it has played. None comes for who has switched them off. */
  addBarrage(banner: Banner): void {
    if (!screenTopEffectEnabledControllerProvider().isOn) return
    this.#banners.push(banner)
    if (this.#banners.length > MOST_WAITING) this.#banners.shift()
    if (!this.#isPlaying) void this.#play()
  }

  /** Gives somebody who enters a room five seconds to look around. */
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
