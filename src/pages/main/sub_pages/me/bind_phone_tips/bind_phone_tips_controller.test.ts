// @vitest-environment jsdom
import { afterEach, expect, test, vi } from 'vitest'
import { peer } from '#/testing/test_peer'
import { bindPhoneTipsControllerProvider } from './bind_phone_tips_controller'

afterEach(() => vi.useRealTimers())
const phone = (isBanding: boolean | null) => ({ data: [{ bandingType: 5, accountId: '', isBanding }] })

test('a user without a phone number sees the tip once a day', async () => {
  vi.useFakeTimers({ toFake: ['Date'], now: new Date(2027, 0, 1, 20) })
  const tips = bindPhoneTipsControllerProvider()
  tips.listen()
  const isShownAfter = async (isBanding: boolean | null) => {
    peer.script('/oauth2/binding/info', phone(isBanding))
    await tips.check()
    const { state } = tips
    tips.hide()
    return state
  }
  expect([await isShownAfter(true), await isShownAfter(null), await isShownAfter(false)]).toEqual([false, false, true])
  expect(await isShownAfter(false)).toBe(false)
  vi.setSystemTime(new Date(2027, 0, 2, 1))
  expect(await isShownAfter(false)).toBe(true)
  expect(peer.requests('/oauth2/binding/info')).toHaveLength(4)
})
