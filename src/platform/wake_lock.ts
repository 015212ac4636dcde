import { makeTaskQueue } from '#/utils/async_tasks'
import { isNative } from './native'

const change = makeTaskQueue()

async function setOnPhone(isOn: boolean): Promise<void> {
  const { KeepAwake } = await import('@capacitor-community/keep-awake')
  await (isOn ? KeepAwake.keepAwake() : KeepAwake.allowSleep())
}

let isWanted = false
let lock: WakeLockSentinel | undefined
const renew = () => wakeLock.set(isWanted)
/**
 * Requests or releases the browser's wake lock. Browsers release it when the page is hidden, so this also requests it
 * again when the page becomes visible.
 */
async function setInBrowser(isOn: boolean): Promise<void> {
  isWanted = isOn
  document.addEventListener('visibilitychange', renew) // adding the same listener again has no effect
  await lock?.release()
  lock = isOn && !document.hidden ? await navigator.wakeLock.request('screen') : undefined
}

export const wakeLock = {
  /** Keeps the screen on, or lets it turn off again. Errors are ignored. */
  set(isOn: boolean): void {
    change(() => (isNative ? setOnPhone : setInBrowser)(isOn)).catch(() => {})
  },
}
