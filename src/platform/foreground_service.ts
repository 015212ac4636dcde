import { makeTaskQueue } from '#/utils/async_tasks'
import { wait } from '#/utils/wait'
import { isNative } from './native'

/** Keeps the application running while it is in the background. Android shows a silent notification meanwhile. */
export interface ForegroundService {
  /** Returns whether notifications are allowed. Asks the user if they haven't decided yet. */
  mayNotify(): Promise<boolean>
  /**
   * Starts or updates the service. The notification shows `text`. If `hasMicrophone` is true, the application can also
   * record in the background.
   */
  start(text: string, hasMicrophone: boolean): Promise<void>
  stop(): Promise<void>
}

/** Browsers need no service: a tab stays alive while it plays sound. */
const browserService: ForegroundService = {
  mayNotify: async () => true,
  async start() {},
  async stop() {},
}

const CHANNEL = 'room'
/** Android's type for a service that plays sound. */
const PLAYBACK = 2
/**
 * Milliseconds that the service runs before a `stop` takes effect. Android crashes an application that stops the
 * service before it has started completely.
 */
const START_TIME = 1000
const change = makeTaskQueue()
const plugin = () => import('@capawesome-team/capacitor-android-foreground-service')
const capacitorService: ForegroundService = {
  async mayNotify() {
    const { ForegroundService } = await plugin()
    const { display } = await ForegroundService.checkPermissions()
    return display === 'granted' || (await ForegroundService.requestPermissions()).display === 'granted'
  },
  start: (body, hasMicrophone) =>
    change(async () => {
      const { ForegroundService, Importance, ServiceType } = await plugin()
      const channel = { id: CHANNEL, name: CHANNEL, importance: Importance.Low }
      await ForegroundService.createNotificationChannel(channel).catch(() => {}) // Android 7 has no channels
      await ForegroundService.startForegroundService({
        id: 1,
        title: '',
        body,
        smallIcon: 'ic_notification',
        silent: true,
        notificationChannelId: CHANNEL,
        serviceType: hasMicrophone ? PLAYBACK | ServiceType.Microphone : PLAYBACK,
      })
      await wait(START_TIME)
    }),
  stop: () => change(async () => (await plugin()).ForegroundService.stopForegroundService()),
}

export const foregroundService = isNative ? capacitorService : browserService
