/** Asks the user for what the phone protects. */
export const VomoPermissionManager = {
  async microphone(): Promise<boolean> {
    const permission = await navigator.permissions.query({ name: 'microphone' as PermissionName }).catch(() => null)
    if (permission?.state === 'granted') return true
    try {
      const recording = await navigator.mediaDevices.getUserMedia({ audio: true })
      for (const track of recording.getTracks()) track.stop()
      return true
    } catch {
      return false
    }
  },
}
