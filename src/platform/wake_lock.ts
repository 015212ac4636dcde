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
/** Requests the lock again when the page is shown: browsers release it when the page is hidden. */
async function setInBrowser(isOn: boolean): Promise<void> {
  isWanted = isOn
  document.addEventListener('visibilitychange', renew) // adding the same listener again has no effect
  await lock?.release()
  lock = isOn && !document.hidden ? await navigator.wakeLock.request('screen') : undefined
}

export const wakeLock = {
  /** Keeps the screen on, or lets it go dark again. Errors are ignored. */
  set(isOn: boolean): void {
    change(() => (isNative ? setOnPhone : setInBrowser)(isOn)).catch(() => {})
  },
}
