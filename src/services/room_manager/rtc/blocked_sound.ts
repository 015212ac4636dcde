import { Notifier } from '#/state/notifier'

/** True while the browser refuses to play the voices of others. It plays them after the user's next tap. */
export const isSoundBlocked = new Notifier(false)

/** Called when the browser has refused to play a voice. Calls `play` at the user's next tap. */
export function waitForTap(play = () => {}): void {
  isSoundBlocked.state = true
  const end = () => {
    isSoundBlocked.state = false
    play()
  }
  addEventListener('click', end, { once: true, capture: true })
}
