// @vitest-environment jsdom
import { expect, test } from 'vitest'
import { peer } from '#/testing/test_peer'
import { voiceRoomUserInfoDialogVMProvider } from './voice_room_user_info_dialog_vm'

test('a user whom neither the server nor the phone knows can be loaded again', async () => {
  peer.script('/api/room/user/get', { data: null })
  const user = voiceRoomUserInfoDialogVMProvider('500', 1009)
  user.listen()
  await expect(user.future).rejects.toThrow()
  expect((await user.fetchLatest())?.userBase.uid).toBe(1009)
})
