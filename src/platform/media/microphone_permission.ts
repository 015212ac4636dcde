import { isNative } from '#/platform/native'

/** Asks Android whether the user has granted the permission, since the web view can't tell. */
const isGrantedByPhone = async () =>
  (await window.Capacitor!.nativePromise<{ microphone: string }>('VomoMicrophone', 'checkPermissions')).microphone ===
  'granted'

async function isGrantedByBrowser() {
  const permission = await navigator.permissions?.query({ name: 'microphone' }).catch(() => null)
  return isKnown || permission?.state === 'granted'
}
/** True after the browser has allowed a recording. Needed for browsers that can't report the permission. */
let isKnown = false

/** The permission to record with the microphone. */
export const microphonePermission = {
  isGranted: isNative ? isGrantedByPhone : isGrantedByBrowser,

  /**
   * Asks the user for the permission, and returns whether they grant it. If the phone or browser no longer asks,
   * returns their earlier decision.
   */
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

  /** Whether the device has a microphone. */
  async hasMicrophone(): Promise<boolean> {
    const devices = (await navigator.mediaDevices?.enumerateDevices()) ?? []
    return devices.some(({ kind }) => kind === 'audioinput')
  },
}
