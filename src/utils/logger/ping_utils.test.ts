import { expect, test, vi } from 'vitest'
import { Logger } from './logger'
import { VomoPingUtils } from './ping_utils'

test('each host gets a line in the log, whether it can be reached or not', async () => {
  const lines: string[] = []
  Logger.isEnabled = true
  Logger.write = (_, record) => void lines.push(record.split('\n')[1]!)
  vi.stubGlobal('fetch', async (address: string) => {
    if (address.includes('images')) throw new Error('offline')
  })
  await VomoPingUtils.pingWithHost('web.vomo')
  await VomoPingUtils.pingWithHost('images.vomo')
  expect(lines).toEqual([
    expect.stringMatching(/^msg:5 ping hostResult_web\.vomo: \d+ ms$/),
    'msg:5 ping hostResult_images.vomo: Error: offline',
  ])
})
