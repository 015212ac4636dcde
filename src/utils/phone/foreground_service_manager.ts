import { foregroundService } from '#/platform/foreground_service'
import { microphonePermission } from '#/platform/media/microphone_permission'
import { tr } from '#/utils/translate'

/**
 * "hear" if the running service only plays sound, "speak" if it may also use the microphone. Undefined while it is
 * stopped.
 */
let running: 'hear' | 'speak' | undefined
let latestCall = 0

/** Runs the Android service that keeps a voice room connected while the screen is off. */
export const ForegroundServiceManager = {
  /**
   * Asks for the permission to show notifications, and then starts the service, even if the user refuses. A running
   * service is restarted only if the microphone permission has changed. Does nothing if the service is stopped while
   * the user decides.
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
