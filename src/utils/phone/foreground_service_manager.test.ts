import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { foregroundService } from '#/platform/foreground_service'
import { microphonePermission } from '#/platform/media/microphone_permission'
import { ForegroundServiceManager } from './foreground_service_manager'

const { startForegroundService, stopForegroundService } = ForegroundServiceManager
let calls: string[] = []
beforeEach(() => {
  calls = []
  vi.spyOn(foregroundService, 'start').mockImplementation(async () => void calls.push('start'))
  vi.spyOn(foregroundService, 'stop').mockImplementation(async () => void calls.push('stop'))
  vi.spyOn(microphonePermission, 'isGranted').mockResolvedValue(true)
})
afterEach(async () => {
  await stopForegroundService()
  vi.restoreAllMocks()
})

test('it runs once, and only with leave to record', async () => {
  vi.mocked(microphonePermission.isGranted).mockResolvedValueOnce(false)
  await startForegroundService()
  expect(calls).toEqual([])
  await startForegroundService()
  await startForegroundService()
  await stopForegroundService()
  expect(calls).toEqual(['start', 'stop'])
})

test('it doesn’t start for a room that was left while the user was asked', async () => {
  const start = startForegroundService()
  await stopForegroundService()
  await start
  expect(calls).toEqual([])
})
