import { isNative } from '#/platform/native'

/** A web view never says that it may record, but the phone does. */
const isGrantedByPhone = async () =>
  (await window.Capacitor!.nativePromise<{ microphone: string }>('VomoMicrophone', 'checkPermissions')).microphone ===
  'granted'

async function isGrantedByBrowser() {
  const permission = await navigator.permissions?.query({ name: 'microphone' }).catch(() => null)
  return isKnown || permission?.state === 'granted'
}
/** Not every browser can be asked, so a yes is remembered. */
let isKnown = false

/** Whether the application may record. */
export const microphonePermission = {
  isGranted: isNative ? isGrantedByPhone : isGrantedByBrowser,

  /** Asks the user, unless they have answered for good. */
  async request(): Promise<boolean> {
    try {
      const recording = await navigator.mediaDevices.getUserMedia({ audio: true })
      for (const track of recording.getTracks()) track.stop()
      isKnown = true
    } catch {
      isKnown = false
    }
    return isKnown
  },

  /** Whether there is a microphone at all, which many a computer lacks. */
  async hasMicrophone(): Promise<boolean> {
    const devices = (await navigator.mediaDevices?.enumerateDevices()) ?? []
    return devices.some(({ kind }) => kind === 'audioinput')
  },
}
