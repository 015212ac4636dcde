import { waitUnlessAborted } from '#/utils/wait'
import { isNative } from './native'

/** Opening a link has failed if no other application is open after this many milliseconds. */
const TIMEOUT = 1500

/** Links between the application and others. */
export const otherApps = {
  /** Reports links that open or start this application. Those of advertising campaigns go to `attribution`. */
  onLink(listener: (link: string) => void): void {
    if (!isNative) return
    const take = ({ url }: { url: string }) => url.includes('deep_link_value=') || listener(url)
    void import('@capacitor/app').then(({ App }) => void App.addListener('appUrlOpen', take))
  },

  /** Opens a web address in the browser, or any other link in its application. Returns whether that has worked. */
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
