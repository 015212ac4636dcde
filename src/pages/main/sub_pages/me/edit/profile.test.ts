// @vitest-environment jsdom
import { beforeEach, expect, test } from 'vitest'
import { myUserInfoProvider } from '#/services/state_manager/my_user_info'
import { userInfoProvider } from '#/services/state_manager/people/user_info'
import { peer } from '#/testing/test_peer'
import { limitText } from './edit_input_widget'

const sent = () => peer.requests('/api/user/modifyUser').map(({ body }) => JSON.parse(body))
beforeEach(() => myUserInfoProvider().future)

test('two changes at the same time are both saved, and the birthday is sent unchanged', async () => {
  const me = myUserInfoProvider()
  expect(await Promise.all([me.modifyUser({ nick: 'Anna' }), me.modifyUser({ signature: 'Hi' })])).toEqual([true, true])
  expect(sent()).toMatchObject([
    { nick: 'Anna', signature: 'I sing on Fridays', birth: '1985-01-01' },
    { nick: 'Anna', signature: 'Hi', birth: '1985-01-01' },
  ])
})

test('a change that the server refuses is not shown, and the next one is still saved', async () => {
  const me = myUserInfoProvider()
  const card = userInfoProvider(1001)
  card.listen()
  await card.future
  peer.script('/api/user/modifyUser', { code: 1000, message: 'Be kind' })
  const [refused, saved] = await Promise.allSettled([me.modifyUser({ nick: 'Rude' }), me.modifyUser({ gender: 1 })])
  expect([refused.status, saved.status]).toEqual(['rejected', 'fulfilled'])
  expect(card.value?.userBaseInfo).toMatchObject({ nick: 'Ana', gender: 1 })
})

test('a change is shown even if the profile can’t be reloaded', async () => {
  const me = myUserInfoProvider()
  peer.script('/api/user/mine', { code: 1000 })
  await me.modifyUser({ nick: 'Anna' })
  await me.modifyUser({ signature: 'Hi' })
  expect(me.value?.userBaseInfo).toMatchObject({ nick: 'Anna', userDesc: 'Hi' })
})

test.each([
  ['ab', 'abc', 'abc'],
  ['abc', 'abcd', 'abc'],
  ['abc', 'xabc', 'abc'],
  ['', 'abcdef', 'abc'],
  ['👨‍👩‍👧a', '👨‍👩‍👧ab', '👨‍👩‍👧ab'],
])('in a field with a limit of 3 characters, changing %j to %j results in %j', (before, after, taken) =>
  expect(limitText(before, after, 3)).toBe(taken),
)
