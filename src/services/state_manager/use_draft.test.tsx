// @vitest-environment jsdom
import { act } from 'react'
import { createRoot } from 'react-dom/client'
import { expect, test, vi } from 'vitest'
import { anyJson } from '#/model/record'
import { StateObject } from '#/state/state_object'
import { peer } from '#/testing/test_peer'
import { SpUtil } from '#/utils/sp_util'
import { AuthenticationController } from './authentication_controller'
import { authenticationUIDProvider } from './authentication_state'
import { useDraft } from './use_draft'

const hide = (isHidden: boolean) => {
  vi.spyOn(document, 'hidden', 'get').mockReturnValue(isHidden)
  document.dispatchEvent(new Event('visibilitychange'))
}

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
  hide(true)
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

test('a draft doesn’t come back after it was sent or during a sign-out, even if the application ends at once', async () => {
  let letter!: ReturnType<typeof useDraft<string>>
  function Field() {
    letter = useDraft('letter', '')
    return null
  }
  await AuthenticationController.tryAutoLogin()
  await act(async () => createRoot(document.createElement('div')).render(<Field />))
  const stored = () => SpUtil.getRecord('drafts_1001', anyJson)
  const write = async (text: string | undefined) => {
    await act(async () => letter[1](text))
    hide(false)
  }
  await write('Dear Ben')
  hide(true)
  await vi.waitFor(async () => expect(await stored()).toEqual({ letter: 'Dear Ben' }))
  await write(undefined)
  await vi.waitFor(async () => expect(await stored()).toEqual({}))

  await write('Dear Una')
  peer.script('/oauth2/logout', { delay: 100 })
  const left = AuthenticationController.logout()
  await vi.waitFor(() => expect(peer.requests('/oauth2/logout')).toHaveLength(1))
  hide(true)
  await new Promise((saved) => setTimeout(saved, 10))
  expect(await stored()).toBeUndefined()
  await left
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
