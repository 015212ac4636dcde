// @vitest-environment jsdom
import { afterEach, expect, test, vi } from 'vitest'
import { overlay } from '#/overlay/overlay'
import { shell } from '#/platform/shell'
import { peer } from '#/testing/test_peer'
import { VomoVersionPage } from './vomo_version_page'

const dialogs = () => overlay.state.dialogs.length
afterEach(() => vi.restoreAllMocks())

test.each([
  [{ data: { needUpdate: true, updateType: 1 } }],
  [{ data: { needUpdate: true } }],
  [{ data: { needUpdate: false, updateType: 0 } }],
  [{ status: 403 }],
])('the version check doesn’t block the start after the response %j', async (answer) => {
  vi.spyOn(console, 'error').mockReturnValue()
  peer.script('/api/app/version/get', answer)
  expect(await VomoVersionPage.checkUpdate()).toBe(false)
  expect(dialogs()).toBe(0)
})

test('the notice of a required update stays, and the application exits if it is closed by force', async () => {
  const exit = vi.spyOn(shell, 'exit')
  peer.script('/api/app/version/get', { data: { needUpdate: true, updateType: 0 } })
  expect(await VomoVersionPage.checkUpdate()).toBe(true)
  overlay.back()
  overlay.dismissAll()
  expect([dialogs(), exit.mock.calls.length]).toEqual([1, 0])
  overlay.dismissAll({ force: true })
  expect([dialogs(), exit.mock.calls.length]).toEqual([1, 1])
})
