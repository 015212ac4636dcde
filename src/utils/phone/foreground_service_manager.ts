import { foregroundService } from '#/platform/foreground_service'
import { microphonePermission } from '#/platform/media/microphone_permission'
import { tr } from '#/utils/translate'

/** What the running service may do. */
let running: 'hear' | 'speak' | undefined
let latestCall = 0

/** Keeps a voice room going while the screen is off. */
export const ForegroundServiceManager = {
  /** Does nothing when the service was stopped while the user was asked. Without leave to notify, it runs unseen. */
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
