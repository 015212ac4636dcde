import { inTurn } from '#/utils/sharing'
import { wait } from '#/utils/wait'
import { isNative } from './native'

/** Keeps the application alive behind others, with a quiet notification. */
export interface ForegroundService {
  /** Whether notifications may be shown; asks if nobody has answered yet. */
  mayNotify(): Promise<boolean>
  /** Once more while it runs, it changes: without a microphone it only plays. */
  start(text: string, hasMicrophone: boolean): Promise<void>
  stop(): Promise<void>
}

/** A browser tab stays alive by itself while it plays sound. */
const browserService: ForegroundService = {
  mayNotify: async () => true,
  async start() {},
  async stop() {},
}

const CHANNEL = 'room'
/** Android's type for what plays. */
const PLAYBACK = 2
/** Android closes an application that stops its service before that has begun, which takes some milliseconds. */
const BEGINNING = 1000
const change = inTurn()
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
      await wait(BEGINNING)
    }),
  stop: () => change(async () => (await plugin()).ForegroundService.stopForegroundService()),
}

export const foregroundService = isNative ? capacitorService : browserService
