// @vitest-environment jsdom
import { flushSync } from 'react-dom'
import { createRoot } from 'react-dom/client'
import { afterEach, expect, test, vi } from 'vitest'
import { HttpError } from '#/services/http/http_client'
import { AsyncStateObject, type AsyncValue, StateObject } from '#/state/state_object'
import { Loaded } from './loaded'

const refusal = { status: 200, headers: new Headers(), body: { code: 1000 } }
const build = vi.fn<() => Promise<unknown>>(() => new Promise(() => {}))
class Answer extends AsyncStateObject<unknown> {
  build = build
}
const answerProvider = Answer.provider('answerProvider')
const box = document.createElement('div')
const root = createRoot(box)
afterEach(() => {
  flushSync(() => root.render(null))
  StateObject.reset()
})

const FAILED = 'Network abnormality, please try again laterrefresh'

test.each<[string, AsyncValue<unknown>, string]>([
  ['a first load', { isLoading: true }, 'Loading...'],
  ['a list', { value: [1] }, '[1]'],
  ['an empty list', { value: [] }, "There's nothing here."],
  ['an empty record', { value: {} }, '{}'],
  ['zero', { value: 0 }, '0'],
  ['a failure', { error: 'no network' }, FAILED],
  ['a response without data', { value: null }, FAILED],
  ['an invalid response', { error: new HttpError('format error', refusal, 'no timestamp') }, FAILED],
  ['a retry after a failure', { isLoading: true, error: 'no network' }, FAILED],
  ['a refresh of a list', { isLoading: true, value: [1] }, '[1]'],
  ['a refresh that failed', { value: [1], error: 'no network' }, '[1]'],
])('%s, with the state %j, shows "%s"', (_, state, shown) => {
  const answer = answerProvider()
  answer.listen()
  answer.state = state
  flushSync(() => root.render(<Loaded of={answer}>{(value) => JSON.stringify(value)}</Loaded>))
  expect(box.textContent).toBe(shown)
})

test('a refused load shows the reason, and a tap on the button retries', async () => {
  const answer = answerProvider()
  answer.listen()
  answer.state = { error: new HttpError('Not now', refusal) }
  flushSync(() => root.render(<Loaded of={answer}>{(value) => `${value}`}</Loaded>))
  expect(box.textContent).toBe('Not nowrefresh')
  build.mockResolvedValueOnce('here')
  box.querySelector('button')!.click()
  await vi.waitFor(() => expect(box.textContent).toBe('here'))
})

const views = import.meta.glob<string>(['../../**/*.tsx', '!../../**/*.test.tsx', '!./*'], {
  query: '?raw',
  import: 'default',
  eager: true,
})
const found = (pattern: RegExp) =>
  Object.entries(views).flatMap(([file, source]) => [...source.matchAll(pattern)].map(([text]) => `${file}: ${text}`))

test('the views for empty lists are only used as `empty`, so that a list that failed to load never looks empty', () => {
  expect(found(/(?<!empty=\{\s*)<Vomo(EmptyData|Nothing)Widget/g)).toEqual([])
})

test('no view shows 0 for a number that may still be loading', () => {
  expect(found(/(?:>|(?<!=)\{|format\w+\(|toAbbreviationString\()[\w.]+\?\.(?!length)\w+ \?\? 0\)?\}/g)).toEqual([])
})
