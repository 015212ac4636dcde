// @vitest-environment jsdom
import { expect, test, vi } from 'vitest'
import { myUserInfoProvider } from '#/services/state_manager/my_user_info'
import { peer, signInAs } from '#/testing/test_peer'
import { VomoGeneralDialog } from '#/widgets/dialogs/vomo_general_dialog'
import { aristocracyPlaqueDataProvider } from './vomo_celebrilty_title_page'

const [EMPEROR, RIVAL] = [1020, 1019]

test.each([
  ['the response was lost', EMPEROR],
  ['another user was faster', RIVAL],
])('after claiming a title, the list shows its real holder, even if %s', async (_, holder) => {
  signInAs(EMPEROR)
  vi.spyOn(VomoGeneralDialog, 'ask').mockResolvedValue(true)
  await myUserInfoProvider().future
  const titles = aristocracyPlaqueDataProvider()
  titles.listen()
  const { id } = (await titles.future)[0]!
  if (holder === RIVAL) await peer.as(RIVAL, 'POST /api/aristocracy/get', { id })
  else peer.script('/api/aristocracy/get', { lose: 'reply' })
  await titles.getTitle(id)
  expect((await titles.future)[0]?.userSimple?.uid).toBe(holder)
})
