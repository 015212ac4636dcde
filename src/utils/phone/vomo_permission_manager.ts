import { camera } from '#/platform/media/camera'
import { microphonePermission } from '#/platform/media/microphone_permission'
import { ForegroundServiceManager } from './foreground_service_manager'

let isAskingForCamera = false

/**
 * Asks the user for the camera or the microphone, unless they have allowed it already. A newly allowed microphone also
 * starts the Android service for voice rooms. The gallery needs no permission: see `fileChooser`.
 */
export const VomoPermissionManager = {
  /**
   * Resolves with whether the camera may be used. Asks the user if they haven't decided yet, and opens the phone's
   * settings if they have refused for good. Returns false while another call is waiting for the user.
   */
  async camera(): Promise<boolean> {
    if (isAskingForCamera) return false
    isAskingForCamera = true
    try {
      const permission = await camera.permission()
      if (permission === 'denied') await camera.openSettings()
      return permission === 'granted' || (permission === 'prompt' && (await camera.askPermission()))
    } finally {
      isAskingForCamera = false
    }
  },

  async microphone(): Promise<boolean> {
    if (await microphonePermission.isGranted()) return true
    if (!(await microphonePermission.request())) return false
    void ForegroundServiceManager.startForegroundService()
    return true
  },
}
