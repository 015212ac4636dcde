import { camera } from '#/platform/media/camera'
import { microphonePermission } from '#/platform/media/microphone_permission'
import { ForegroundServiceManager } from './foreground_service_manager'

let isAskingForCamera = false

/** Asks the user for permissions of the phone. The gallery needs none: see `fileChooser`. */
export const VomoPermissionManager = {
  /** Resolves with whether the camera may be used. Opens the phone's settings if the user has denied it for good. */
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
