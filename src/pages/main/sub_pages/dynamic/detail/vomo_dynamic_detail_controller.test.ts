// @vitest-environment jsdom
import { expect, test } from 'vitest'
import { follow } from '#/services/state_manager/people/follow'
import { peer } from '#/testing/test_peer'
import { vomoDynamicDetailControllerProvider } from './vomo_dynamic_detail_controller'

test('a comment is added once if only the response was lost, and not at all if the server refused it', async () => {
  const moment = vomoDynamicDetailControllerProvider(2)
  moment.listen()
  const before = (await moment.future).commentResps!.length
  peer.script('/invitation/comment', { code: 1000, message: 'Be kind' })
  await expect(moment.invitationComment('Lovely!')).rejects.toThrow('Be kind')
  peer.script('/invitation/comment', { lose: 'reply' })
  expect(await moment.invitationComment('Lovely!')).toBe(true)
  expect(moment.value!.commentResps).toHaveLength(before + 1)
})

test('unfollowing the author on another page updates the post', async () => {
  const moment = vomoDynamicDetailControllerProvider(3)
  moment.listen()
  expect((await moment.future).sendUser.followRelation).toBe('FOLLOW_FOLLOWING')
  await follow(1003, false)
  await expect.poll(() => moment.value!.sendUser.followRelation).toBe('FOLLOW_NONE')
})
