import { waitUnlessAborted } from '#/utils/wait'
import { isNative } from './native'

/** Milliseconds to wait for another application to open. If none has opened by then, opening the link has failed. */
const TIMEOUT = 1500

/** Receives links from other applications, and opens links in them. */
export const otherApps = {
  /**
   * Calls `listener` with each link that starts or opens this application. Never called in browsers, and not for links
   * of advertising campaigns: `attribution` reports those.
   */
  onLink(listener: (link: string) => void): void {
    if (!isNative) return
    const take = ({ url }: { url: string }) => url.includes('deep_link_value=') || listener(url)
    void import('@capacitor/app').then(({ App }) => void App.addListener('appUrlOpen', take))
  },

  /**
   * Opens a web address in the browser, or any other link in its application. Returns false if nothing has opened
   * within 1.5 seconds.
   */
  async open(link: string): Promise<boolean> {
    const left = new AbortController()
    const leave = () => left.abort()
    addEventListener('blur', leave, { signal: left.signal })
    document.addEventListener('visibilitychange', leave, { signal: left.signal })
    if (/^https?:/.test(link)) window.open(link, '_blank', 'noopener')
    else location.href = link
    await waitUnlessAborted(left.signal, TIMEOUT)
    const hasLeft = left.signal.aborted
    leave()
    return hasLeft
  },
}
