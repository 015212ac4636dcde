// @vitest-environment jsdom
import { act } from 'react'
import { createRoot } from 'react-dom/client'
import { expect, test } from 'vitest'
import { StateObject } from './state_object'
import { useDraft } from './use_draft'

test('what was written waits for its writer, until it is sent or another user signs in', async () => {
  let written = ''
  let write!: (text: string | undefined) => void
  function Field() {
    ;[written, write] = useDraft('letter', 'Dear ')
    return written
  }
  /** Opens the view, writes something there and closes it again. */
  const visit = async (text?: string) => {
    const root = createRoot(document.createElement('div'))
    await act(async () => root.render(<Field />))
    const found = written
    if (text !== undefined) await act(async () => write(text))
    await act(async () => root.unmount())
    await new Promise((swept) => setTimeout(swept, 10)) // what nobody needs is disposed
    return found
  }
  expect(await visit('Dear Ben')).toBe('Dear ')
  expect(await visit()).toBe('Dear Ben')
  StateObject.renew()
  expect(await visit('Dear Una')).toBe('Dear ')
  await act(async () => write(undefined))
  expect(await visit()).toBe('Dear ')
})

test('what was added while the letter was on its way stays', async () => {
  let letter!: ReturnType<typeof useDraft<string>>
  function Field() {
    letter = useDraft('reply', '')
    return null
  }
  await act(async () => createRoot(document.createElement('div')).render(<Field />))
  await act(async () => letter[1]('Yes'))
  const [, clear] = letter
  await act(async () => letter[1]('Yes, and'))
  await act(async () => clear(undefined))
  expect(letter[0]).toBe('Yes, and')
  await act(async () => letter[1](undefined))
  expect(letter[0]).toBe('')
})
