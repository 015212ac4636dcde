import { inTurn } from '#/utils/sharing'
import { isNative } from './native'

const change = inTurn()

async function setOnPhone(isOn: boolean): Promise<void> {
  const { KeepAwake } = await import('@capacitor-community/keep-awake')
  await (isOn ? KeepAwake.keepAwake() : KeepAwake.allowSleep())
}

let isWanted = false
let lock: WakeLockSentinel | undefined
const renew = () => wakeLock.set(isWanted)
/** A browser lets go when its page is hidden, and refuses one that is. */
async function setInBrowser(isOn: boolean): Promise<void> {
  isWanted = isOn
  document.addEventListener('visibilitychange', renew) // the same one, however often
  await lock?.release()
  lock = isOn && !document.hidden ? await navigator.wakeLock.request('screen') : undefined
}

export const wakeLock = {
  /** Keeps the screen on, or lets it go dark again. Errors are ignored. */
  set(isOn: boolean): void {
    change(() => (isNative ? setOnPhone : setInBrowser)(isOn)).catch(() => {})
  },
}
