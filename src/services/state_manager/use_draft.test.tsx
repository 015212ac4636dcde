// @vitest-environment jsdom
import { act } from 'react'
import { createRoot } from 'react-dom/client'
import { expect, test, vi } from 'vitest'
import '#/testing/test_peer'
import { StateObject } from '#/state/state_object'
import { AuthenticationController } from './authentication_controller'
import { authenticationUIDProvider } from './authentication_state'
import { useDraft } from './use_draft'

test('a draft stays when the view closes, until it is sent or another user signs in', async () => {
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
    await new Promise((swept) => setTimeout(swept, 10)) // unused state objects are disposed meanwhile
    return found
  }
  expect(await visit('Dear Ben')).toBe('Dear ')
  expect(await visit()).toBe('Dear Ben')
  StateObject.resetForNextUser()
  expect(await visit('Dear Una')).toBe('Dear ')
  await act(async () => write(undefined))
  expect(await visit()).toBe('Dear ')
})

test('a draft survives a restart, but another user doesn’t see it, and signing out deletes it', async () => {
  let letter!: ReturnType<typeof useDraft<{ text: string; picture?: File }>>
  function Field() {
    letter = useDraft('letter', { text: '' })
    return null
  }
  const restart = async () => {
    StateObject.reset()
    await act(async () => createRoot(document.createElement('div')).render(<Field />))
    await act(async () => void (await authenticationUIDProvider().future))
    return letter[0]
  }
  await authenticationUIDProvider().set(1001)
  await restart()
  await act(async () => letter[1]({ text: 'Dear Ben', picture: new File([], 'ben.png') }))
  vi.spyOn(document, 'hidden', 'get').mockReturnValue(true)
  document.dispatchEvent(new Event('visibilitychange'))
  expect(await restart()).toEqual({ text: 'Dear Ben' })
  await authenticationUIDProvider().set(1002)
  expect(await restart()).toEqual({ text: '' })
  await authenticationUIDProvider().set(1001)
  expect(await restart()).toEqual({ text: 'Dear Ben' })
  await AuthenticationController.logout()
  document.dispatchEvent(new Event('visibilitychange'))
  await authenticationUIDProvider().set(1001)
  expect(await restart()).toEqual({ text: '' })
})

test('text that was added while the draft was being sent stays', async () => {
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
