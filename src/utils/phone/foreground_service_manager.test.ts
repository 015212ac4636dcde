import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { foregroundService } from '#/platform/foreground_service'
import { microphonePermission } from '#/platform/media/microphone_permission'
import { ForegroundServiceManager } from './foreground_service_manager'

const { startForegroundService, stopForegroundService } = ForegroundServiceManager
let calls: string[] = []
beforeEach(() => {
  calls = []
  vi.spyOn(foregroundService, 'start').mockImplementation(async (_, hasMicrophone) => {
    calls.push(hasMicrophone ? 'start with microphone' : 'start')
  })
  vi.spyOn(foregroundService, 'stop').mockImplementation(async () => void calls.push('stop'))
  vi.spyOn(microphonePermission, 'isGranted').mockResolvedValue(true)
})
afterEach(async () => {
  await stopForegroundService()
  vi.restoreAllMocks()
})

test('the service also runs without a microphone, and restarts with it once the user allows it', async () => {
  vi.spyOn(foregroundService, 'mayNotify').mockResolvedValue(false)
  vi.mocked(microphonePermission.isGranted).mockResolvedValueOnce(false)
  for (let i = 0; i < 3; i++) await startForegroundService()
  await stopForegroundService()
  expect(calls).toEqual(['start', 'start with microphone', 'stop'])
})

test('the service doesn’t start if the user leaves the room while the permission dialog is open', async () => {
  const start = startForegroundService()
  await stopForegroundService()
  await start
  expect(calls).toEqual([])
})
