import { microphonePermission } from '../platform/microphone_permission'
import { ForegroundServiceManager } from './foreground_service_manager'

/** Asks the user for what the phone protects. The camera and the gallery ask by themselves: see `fileChooser`. */
export const VomoPermissionManager = {
  async microphone(): Promise<boolean> {
    if (await microphonePermission.isGranted()) return true
    if (!(await microphonePermission.request())) return false
    void ForegroundServiceManager.startForegroundService()
    return true
  },
}
