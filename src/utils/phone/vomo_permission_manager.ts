import { camera } from '#/platform/media/camera'
import { microphonePermission } from '#/platform/media/microphone_permission'
import { ForegroundServiceManager } from './foreground_service_manager'

let isAskingForCamera = false

/** Asks the user for what the phone protects. The gallery needs no leave: see `fileChooser`. */
export const VomoPermissionManager = {
  /** A user who has said no for good is led to the phone's settings. */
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
