import { isNative } from '#/platform/native'

/** The web view doesn't know the permission, so this asks the phone. */
const isGrantedByPhone = async () =>
  (await window.Capacitor!.nativePromise<{ microphone: string }>('VomoMicrophone', 'checkPermissions')).microphone ===
  'granted'

async function isGrantedByBrowser() {
  const permission = await navigator.permissions?.query({ name: 'microphone' }).catch(() => null)
  return isKnown || permission?.state === 'granted'
}
/** Whether a request was granted. Not every browser reports the permission. */
let isKnown = false

/** Whether the application may record. */
export const microphonePermission = {
  isGranted: isNative ? isGrantedByPhone : isGrantedByBrowser,

  /** Asks the user, unless they have answered permanently. */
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
