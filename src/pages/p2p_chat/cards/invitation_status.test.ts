import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { UserApi } from '#/services/api/user_api'
import { StateObject } from '#/state/state_object'
import { Invitation, invitationStatusProvider, Status } from './invitation_status'

const invitation = new Invitation({ id: 7, channel: 1, uid: 1002, expirationTime: 4e12 })
const operations = ['agentOperation', 'bdAgentOperation', 'bdChannelOperation'] as const
let tell: (reply: unknown) => void
beforeEach(() => {
  vi.spyOn(UserApi, 'agentGetDetailList').mockReturnValue(new Promise((resolve) => (tell = resolve)))
  for (const operation of operations) vi.spyOn(UserApi, operation).mockResolvedValue(true)
})
afterEach(() => {
  StateObject.reset()
  vi.restoreAllMocks()
})

test.each([
  ['an old invitation has expired', { expirationTime: 5 }, [], Status.expired],
  [
    'an old invitation that was accepted in time stays accepted',
    { expirationTime: 5 },
    [{ inviteStatus: 1 }],
    Status.accepted,
  ],
  ['an invitation without an expiration time can be answered', { expirationTime: null }, null, Status.waits],
  ['an invitation that was rejected on another device is rejected', {}, [{ inviteStatus: 2 }], Status.rejected],
  ['an invalid status from the server is ignored', {}, [{ inviteStatus: 'x' }], Status.waits],
])('%s', async (_, changes, reply, status) => {
  const state = invitationStatusProvider(invitation.copyWith(changes))
  state.listen()
  tell(reply)
  await Promise.resolve()
  await vi.waitFor(() => expect(state.state).toBe(status))
})

test('a late response doesn’t replace the user’s answer', async () => {
  const state = invitationStatusProvider(invitation)
  state.listen()
  expect(await state.answer(Status.rejected)).toBe(true)
  tell([{ inviteStatus: 0 }])
  await new Promise((resolve) => setTimeout(resolve))
  expect(state.state).toBe(Status.rejected)
})

test('the status stays the same if the server refuses the answer', async () => {
  vi.spyOn(UserApi, 'agentOperation').mockResolvedValue(false)
  const state = invitationStatusProvider(invitation)
  state.listen()
  expect([await state.answer(Status.accepted), state.state]).toEqual([false, Status.waits])
})

test.each([
  [{}, 'agentOperation', [7, 1, 2, 1, 1002]],
  [{ type: 1 }, 'agentOperation', [7, 1, 1, 1, 1002]],
  [{ channel: 5 }, 'bdAgentOperation', [7, 1]],
  [{ channel: 5, type: 3 }, 'bdChannelOperation', [7, 1]],
  [{ uid: null }, '', []],
  [{ id: null, type: 3 }, '', []],
])('an answer to an invitation with %j is sent by the method "%s"', async (changes, operation, given) => {
  await invitationStatusProvider(invitation.copyWith(changes)).answer(Status.accepted)
  const calls = operations.flatMap((name) => vi.mocked(UserApi[name]).mock.calls.map((call) => [name, ...call]))
  expect(calls).toEqual(operation ? [[operation, ...given]] : [])
})
