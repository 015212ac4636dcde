import { afterEach, beforeEach, expect, type MockInstance, test, vi } from 'vitest'
import { CancelledError, overlay } from '#/overlay/overlay'
import { StateObject } from '#/state/state_object'
import { act, ask, confirmOutcome } from './actions'
import { HttpError } from './http/http_client'
import { authenticationUIDProvider } from './state_manager/authentication_state'

const FAILURE = 'Network abnormality, please try again later'
const after = <T>(time: number, result: T | Error) =>
  new Promise<T>((resolve, reject) =>
    setTimeout(() => (result instanceof Error ? reject(result) : resolve(result)), time),
  )
let toast: MockInstance<typeof overlay.toast>
const toasts = () => toast.mock.calls.map(([content]) => content)
/** Dismisses the loading view with the back key, as soon as that is possible. */
const turnAway = async () => {
  await vi.advanceTimersByTimeAsync(6000)
  overlay.back()
  await vi.advanceTimersByTimeAsync(0)
  expect(overlay.state.loading).toBeNull()
}

beforeEach(async () => {
  vi.useFakeTimers()
  toast = vi.spyOn(overlay, 'toast')
  overlay.setPages(['store'])
  await authenticationUIDProvider().set(1001)
})
afterEach(async () => {
  await vi.runAllTimersAsync()
  vi.useRealTimers()
  vi.restoreAllMocks()
  StateObject.reset()
})

test.each([
  ['a query that succeeds returns its result', 'rooms', false, ['rooms'], []],
  ['a query that fails shows a toast', new Error('lost'), false, [undefined], [FAILURE]],
  ['a cancelled query returns nothing when it succeeds later', 'rooms', true, [undefined], []],
  ['a cancelled query shows no toast when it fails later', new Error('lost'), true, [undefined], []],
])('%s', async (_, result, isLeft, answers, told) => {
  const hear = vi.fn()
  void ask(after(8000, result)).then(hear)
  if (isLeft) await turnAway()
  await vi.advanceTimersByTimeAsync(8000)
  expect([hear.mock.calls.flat(), toasts()]).toEqual([answers, told])
})

test.each<[string, unknown, 'waits' | 'turns away' | 'is moved', boolean, boolean, string[]]>([
  ['after success, the next page opens', 'bag', 'waits', true, true, []],
  [
    'after success, a user who has dismissed the loading view sees a toast',
    'bag',
    'turns away',
    true,
    false,
    ['Bought'],
  ],
  ['after success, a user on another page sees a toast', 'bag', 'is moved', true, false, ['Bought']],
  ['a failure shows a toast', new Error('lost'), 'waits', false, false, [FAILURE]],
  [
    'a failure shows a toast also after the loading view was dismissed',
    new Error('lost'),
    'turns away',
    false,
    false,
    [FAILURE],
  ],
  ['if the work returns false, there is no toast', false, 'waits', false, false, []],
])('an action: %s', async (_, result, user, isDone, isFollowed, told) => {
  const next = vi.fn()
  const deed = act('buy 7', [], () => after(8000, result), { done: 'Bought', next })
  if (user === 'turns away') await turnAway()
  if (user === 'is moved') overlay.setPages(['login'])
  await vi.advanceTimersByTimeAsync(8000)
  expect([await deed, next.mock.calls, toasts()]).toEqual([isDone, isFollowed ? [['bag']] : [], told])
})

test('an action that is started twice runs once, and only the second call opens the next page', async () => {
  const buy = vi.fn((_: { days: number }) => after(20_000, true))
  const [there, here] = [vi.fn(), vi.fn()]
  const deeds = [act('buy 7', [{ days: 30 }], buy, { next: there })]
  await turnAway()
  overlay.setPages(['store', 'room'])
  deeds.push(act('buy 7', [{ days: 30 }], buy, { next: here }))
  await vi.advanceTimersByTimeAsync(20_000)
  expect(await Promise.all(deeds)).toEqual([true, true])
  expect([buy, there, here].map((spy) => spy.mock.calls.length)).toEqual([1, 0, 1])
  void act('buy 7', [{ days: 30 }], buy)
  await vi.advanceTimersByTimeAsync(0)
  expect(buy).toHaveBeenCalledTimes(2)
})

test('an action with other values waits for the running one, an action on another thing doesn’t', async () => {
  const log: string[] = []
  const write = (title: string) => {
    log.push(`${title}?`)
    return after(title === 'Jazz' ? 9000 : 100, new Error('lost')).finally(() => log.push(`${title}!`))
  }
  for (const title of ['Jazz', 'Rock', 'Jazz']) void act('room 5', [title], write)
  void act('room 6', ['Soul'], write)
  await vi.runAllTimersAsync()
  expect(log).toEqual(['Jazz?', 'Soul?', 'Soul!', 'Jazz!', 'Rock?', 'Rock!', 'Jazz?', 'Jazz!'])
})

test.each([new Error('lost'), true])(
  'a new sign-in rejects running and waiting actions without a toast, and waiting ones never start (%s)',
  async (result) => {
    const buy = vi.fn((_: number) => after(8000, result))
    const begun = Promise.allSettled([act('buy 7', [1], buy), act('buy 7', [2], buy)])
    await vi.advanceTimersByTimeAsync(1000)
    await authenticationUIDProvider().set(1001)
    void act('buy 7', [1], buy)
    await vi.advanceTimersByTimeAsync(7500)
    const given = { status: 'rejected', reason: new CancelledError() }
    expect([await begun, buy.mock.calls, toasts()]).toEqual([[given, given], [[1], [1]], []])
  },
)

const lost = new HttpError('lost')
const refused = new HttpError('Not now', { status: 200, headers: new Headers(), body: { code: 1000 } })
test.each([
  ['a lost response is replaced by what the check finds', lost, true, true],
  ['a request that wasn’t carried out fails', lost, false, 'lost'],
  ['a lost response is a failure if the check fails, too', lost, new Error('Try again'), 'lost'],
  ['after a refusal there is no check', refused, true, 'Not now'],
])('%s', async (_, error, found, outcome) => {
  const look = () => after(1, found)
  const sure = confirmOutcome(after<boolean>(1, error), look).catch(({ message }) => message)
  await vi.advanceTimersByTimeAsync(10)
  expect(await sure).toBe(outcome)
})
