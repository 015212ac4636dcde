// @vitest-environment jsdom
import { expect, test, vi } from 'vitest'
import { overlay } from '#/overlay/overlay'
import { objectStorage } from '#/platform/object_storage'
import { peer } from '#/testing/test_peer'
import { logFile } from './log_file'
import { VomoLogger } from './vomo_write_log'

test('an upload succeeds only if the log was stored and the server has accepted it', async () => {
  vi.spyOn(logFile, 'deliver').mockImplementation((send) => send('lines'))
  const store = vi.spyOn(objectStorage, 'put').mockRejectedValueOnce(new Error('full')).mockResolvedValue()
  peer.script('/api/user/upload/log/save', { status: 403 })
  const toasts = () => overlay.state.toasts.map(({ content }) => content)
  for (const expected of [false, false, true]) {
    expect(await VomoLogger.uploadLog({ isShowToast: true })).toBe(expected)
    expect(toasts()).toEqual(expected ? ['Log upload succeeds'] : [])
  }
  const { logUrl } = JSON.parse(peer.requests('/api/user/upload/log/save').at(-1)!.body)
  expect(store.mock.lastCall?.[1]).toBe(logUrl)
})

test('the number of logs a day is limited, but failed uploads don’t count', async () => {
  const upload = vi.spyOn(VomoLogger, 'uploadLog').mockResolvedValue(true).mockResolvedValueOnce(false)
  for (let i = 0; i < 5; i++) await VomoLogger.uploadSome(2, 'log')
  expect(upload).toHaveBeenCalledTimes(3)
  vi.useFakeTimers({ toFake: ['Date'], now: Date.now() + 86_400_000 })
  await VomoLogger.uploadSome(2, 'log')
  expect(upload).toHaveBeenCalledTimes(4)
  vi.useRealTimers()
})
