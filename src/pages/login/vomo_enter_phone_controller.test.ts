// @vitest-environment jsdom
import { expect, test } from 'vitest'
import { overlay } from '#/overlay/overlay'
import { peer } from '#/testing/test_peer'
import { doEnterPhone } from './vomo_enter_phone_controller'

test.each([
  ['966', '05558888', ['05558888', '5558888']],
  ['966', '5558888', ['5558888']],
  ['225', '0799123456', ['0799123456']], // in this country, the 0 belongs to the number
])('the number +%s %s, which has no account, is looked up as %j', async (areaCode, phone, numbers) => {
  void doEnterPhone(areaCode, phone, 'SA')
  await expect.poll(() => overlay.state.dialogs.length).toBe(1) // the dialog that asks how to receive a code
  overlay.dismiss(undefined, { force: true })
  const asked = peer.requests('/api/user/hasUser').map(({ query }) => new URLSearchParams(query).get('phone'))
  expect(asked).toEqual(numbers)
})
