import { foregroundService } from '#/platform/foreground_service'
import { microphonePermission } from '#/platform/media/microphone_permission'
import { tr } from '#/utils/translate'

let isRunning = false
let latestCall = 0

/** Keeps a voice room going while the screen is off. */
export const ForegroundServiceManager = {
  /** Does nothing without leave to notify and to record, nor when the service was stopped while the user was asked. */
  async startForegroundService(): Promise<void> {
    const call = ++latestCall
    if (!(await foregroundService.mayNotify()) || !(await microphonePermission.isGranted())) return
    if (isRunning || call !== latestCall) return
    isRunning = true
    await foregroundService.start(tr('Running'))
  },

  async stopForegroundService(): Promise<void> {
    latestCall++
    if (!isRunning) return
    isRunning = false
    await foregroundService.stop()
  },
}
