import { foregroundService } from '#/platform/foreground_service'
import { microphonePermission } from '#/platform/media/microphone_permission'
import { tr } from '#/utils/translate'

/** Whether the running service only plays sound ("hear") or may use the microphone, too ("speak"). */
let running: 'hear' | 'speak' | undefined
let latestCall = 0

/** Runs the Android service that keeps a voice room connected while the screen is off. */
export const ForegroundServiceManager = {
  /**
   * Starts the service, or restarts it once the microphone is allowed. It runs without permission to show
   * notifications, too. Does nothing if `stopForegroundService` was called while the user was asked for that
   * permission.
   */
  async startForegroundService(): Promise<void> {
    const call = ++latestCall
    await foregroundService.mayNotify()
    const wanted = (await microphonePermission.isGranted()) ? 'speak' : 'hear'
    if (running === wanted || call !== latestCall) return
    running = wanted
    await foregroundService.start(tr('Running'), wanted === 'speak')
  },

  async stopForegroundService(): Promise<void> {
    latestCall++
    if (!running) return
    running = undefined
    await foregroundService.stop()
  },
}
