// @vitest-environment jsdom
import { expect, test, vi } from 'vitest'
import { pushNotifications } from '#/platform/push_notifications'
import { peer } from '#/testing/test_peer'
import { LinkHandle } from '#/utils/links/link_handle'
import { pushManagerProvider } from './push_manager'

test('only the last of several quick taps on notifications opens its link; an invalid notification is ignored', async () => {
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout'] })
  const open = vi.spyOn(LinkHandle, 'openUrlFromProvider').mockReturnValue()
  const ask = vi.spyOn(pushNotifications, 'ask')
  const register = vi.spyOn(pushNotifications, 'register').mockRejectedValueOnce(new Error('busy'))
  let tap!: (data: object) => void
  vi.spyOn(pushNotifications, 'onTap').mockImplementation((hear) => {
    tap = hear as typeof tap
    return () => {}
  })
  pushManagerProvider().listen()
  const first = { ext: JSON.stringify({ pushId: 'a', jumpUrl: 'vomo:///main/level' }) }
  const second = { ext: JSON.stringify({ pushId: 'b', jumpUrl: 'vomo:///main/me-vip' }), userID: '1002' }
  for (const data of [first, first, second]) tap(data)
  vi.advanceTimersByTime(1000)
  tap({ ext: '{' })
  vi.advanceTimersByTime(1000)
  vi.useRealTimers()
  await vi.waitFor(() => expect(peer.requests('/api/statistics/pushClick')).toHaveLength(1))
  expect(JSON.parse(peer.requests('/api/statistics/pushClick')[0]!.body)).toEqual({ uid: 1002, pushId: 'b' })
  expect(open.mock.calls).toEqual([['vomo:///main/me-vip']])
  expect(ask).toHaveBeenCalledTimes(1)
  expect(register).toHaveBeenCalledTimes(2)
})
