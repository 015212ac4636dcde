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
  ['expired', { expirationTime: 5 }, [], Status.expired],
  ['expired, but known to the server', { expirationTime: 5 }, [{ inviteStatus: 1 }], Status.accepted],
  ['without an end', { expirationTime: null }, null, Status.waits],
  ['answered elsewhere', {}, [{ inviteStatus: 2 }], Status.rejected],
  ['told wrongly', {}, [{ inviteStatus: 'x' }], Status.waits],
])('an invitation %s', async (_, changes, reply, status) => {
  const state = invitationStatusProvider(invitation.copyWith(changes))
  state.listen()
  tell(reply)
  await Promise.resolve()
  await vi.waitFor(() => expect(state.state).toBe(status))
})

test('what the server said before the answer comes too late', async () => {
  const state = invitationStatusProvider(invitation)
  state.listen()
  expect(await state.answer(Status.rejected)).toBe(true)
  tell([{ inviteStatus: 0 }])
  await new Promise((resolve) => setTimeout(resolve))
  expect(state.state).toBe(Status.rejected)
})

test('an answer that the server refuses changes nothing', async () => {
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
])('an invitation with %j is answered by %s', async (changes, operation, given) => {
  await invitationStatusProvider(invitation.copyWith(changes)).answer(Status.accepted)
  const calls = operations.flatMap((name) => vi.mocked(UserApi[name]).mock.calls.map((call) => [name, ...call]))
  expect(calls).toEqual(operation ? [[operation, ...given]] : [])
})
