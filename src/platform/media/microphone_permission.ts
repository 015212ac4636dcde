/** A web view can't always be asked for it, so a yes is remembered. */
let isKnown = false

/** Whether the application may record. */
export const microphonePermission = {
  async isGranted(): Promise<boolean> {
    const permission = await navigator.permissions?.query({ name: 'microphone' }).catch(() => null)
    return isKnown || permission?.state === 'granted'
  },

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
}
