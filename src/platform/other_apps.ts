import { pause } from '#/utils/wait'

/** Milliseconds: longer than a phone takes to bring another application to the front. */
const PATIENCE = 1500

/** Links that leave the application. */
export const otherApps = {
  /** Opens a web address in the browser, or any other link in its application. False when nothing has come of it. */
  async open(link: string): Promise<boolean> {
    const left = new AbortController()
    const leave = () => left.abort()
    addEventListener('blur', leave, { signal: left.signal })
    document.addEventListener('visibilitychange', leave, { signal: left.signal })
    if (/^https?:/.test(link)) window.open(link, '_blank', 'noopener')
    else location.href = link
    await pause(left.signal, PATIENCE)
    const hasLeft = left.signal.aborted
    leave()
    return hasLeft
  },
}
