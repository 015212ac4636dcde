import { makeTaskQueue } from '#/utils/async_tasks'
import { wait } from '#/utils/wait'
import { isNative } from './native'

/** Keeps the application alive behind others, with a quiet notification. */
export interface ForegroundService {
  /** Whether notifications are allowed. Asks once. */
  mayNotify(): Promise<boolean>
  /** Starts or updates the service. Without a microphone, it is one that only plays sound. */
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
/** Android's type of services that play sound. */
const PLAYBACK = 2
/** Android ends an application that stops its service before the service has started, which takes some milliseconds. */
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
      await ForegroundService.createNotificationChannel(channel).catch(() => {}) // Android 7 has none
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
