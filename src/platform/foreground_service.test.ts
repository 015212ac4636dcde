import { expect, test, vi } from 'vitest'
import { foregroundService } from './foreground_service'

const calls = vi.hoisted(() => {
  vi.stubGlobal('window', { Capacitor: { isNativePlatform: () => true } })
  return [] as string[]
})
vi.mock('@capawesome-team/capacitor-android-foreground-service', () => ({
  Importance: {},
  ServiceType: {},
  ForegroundService: {
    createNotificationChannel: async () => {},
    startForegroundService: async () => calls.push('start'),
    stopForegroundService: async () => calls.push('stop'),
  },
}))

test('a service that is stopped right after its start stops one second later', async () => {
  vi.useFakeTimers()
  void foregroundService.start('Running', false)
  const end = foregroundService.stop()
  await vi.advanceTimersByTimeAsync(500)
  expect(calls).toEqual(['start'])
  await vi.advanceTimersByTimeAsync(500)
  await end
  expect(calls).toEqual(['start', 'stop'])
})
