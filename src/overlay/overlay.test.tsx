// @vitest-environment jsdom
import { useEffect, useState } from 'react'
import { flushSync } from 'react-dom'
import { createRoot } from 'react-dom/client'
import { afterEach, beforeEach, describe, expect, test, vi } from 'vitest'
import { CancelledError, Overlay, type OverlayOptions } from './overlay'
import { OverlayHost } from './overlay_host'

const notice = { tag: 'notice', touchThrough: true, clickMaskDismiss: false, backDismiss: false }
let overlay: Overlay
beforeEach(() => void (overlay = new Overlay()))
const tapBeside = () => overlay.dismissByUser(overlay.state.dialogs.at(-1)!, 'clickMaskDismiss')
const tags = () => overlay.state.dialogs.map(({ tag }) => tag).join(' ')

test.each<[string, OverlayOptions[], () => unknown, string]>([
  ['dismiss closes the topmost dialog', [{ tag: 'a' }, { tag: 'b' }], () => overlay.dismiss(), 'a'],
  [
    'dismiss with a tag closes the newest one',
    [{ tag: 'a' }, { tag: 'a' }, { tag: 'b' }],
    () => overlay.dismiss('a'),
    'a b',
  ],
  ['dismiss keeps a notice', [{ tag: 'a' }, notice], () => overlay.dismiss(), 'notice'],
  ['dismiss keeps a permanent dialog', [{ tag: 'a' }, { tag: 'ban', permanent: true }], () => overlay.dismiss(), 'ban'],
  [
    'dismiss by force closes a permanent dialog',
    [{ tag: 'a' }, { tag: 'ban', permanent: true }],
    () => overlay.dismiss(undefined, { force: true }),
    'a',
  ],
  [
    'dismissAll keeps a permanent dialog',
    [{ tag: 'a' }, { tag: 'ban', permanent: true }, { tag: 'b' }],
    () => overlay.dismissAll(),
    'ban',
  ],
  ['the back key closes the topmost dialog', [{ tag: 'a' }, { tag: 'b' }, notice], () => overlay.back(), 'notice a'],
  [
    'the back key does nothing if the topmost dialog forbids it',
    [{ tag: 'a' }, { tag: 'b', backDismiss: false }],
    () => overlay.back(),
    'a b',
  ],
  ['a tap beside a permanent dialog keeps it', [{ permanent: true, tag: 'ban' }], tapBeside, 'ban'],
  ['a tap beside a dialog may be forbidden to close it', [{ tag: 'a', clickMaskDismiss: false }], tapBeside, 'a'],
  ['a tap beside any other dialog closes it', [{ tag: 'a' }, { tag: 'b' }], tapBeside, 'a'],
  [
    'a notice is placed below open dialogs',
    [notice, { tag: 'a' }, { ...notice, tag: 'next' }],
    () => {},
    'notice next a',
  ],
  [
    'keepSingle replaces the dialog with the same tag',
    [{ tag: 'a' }, { tag: 'b' }],
    () => overlay.show('', { tag: 'a', keepSingle: true }),
    'b a',
  ],
  [
    'a popup is not shown if its target is not in the page',
    [],
    () => overlay.show('', { tag: 'a', target: document.createElement('i') }),
    '',
  ],
])('%s', (_, open, act, left) => {
  for (const options of open) overlay.show('', options)
  act()
  expect(tags()).toBe(left)
})

const load = (message?: string) => void overlay.loadingWhile(new Promise(() => {}), message)

test('dismiss closes the loading view before any dialog, and the back key does nothing meanwhile', () => {
  overlay.show('', { tag: 'a' })
  load()
  expect(overlay.back()).toBe(true)
  expect(overlay.isShowing()).toBe(true)
  overlay.dismiss()
  expect([overlay.state.loading, tags()]).toEqual([null, 'a'])
  expect([overlay.back(), overlay.isShowing(), overlay.back()]).toEqual([true, false, false])
})

test('the loading view stays until its last task ends, or until it is dismissed', async () => {
  let endFirst!: () => void
  const first = overlay.loadingWhile(
    new Promise<void>((end) => {
      endFirst = end
    }),
    'first',
  )
  await expect(overlay.loadingWhile(Promise.reject('offline'), 'second')).rejects.toBe('offline')
  expect(overlay.state.loading).toMatchObject({ message: 'first' })
  overlay.dismiss()
  load('next')
  endFirst()
  await first
  expect(overlay.state.loading).toMatchObject({ message: 'next' })
})

test('after five seconds the back key cancels the task, and its late result is ignored', async () => {
  vi.useFakeTimers()
  const answer = new Promise((end) => setTimeout(end, 90_000, 'late'))
  const hear = vi.fn()
  overlay.loadingWhile(answer).then(hear, hear)
  for (const [wait, loading] of [
    [4000, true],
    [2000, false],
  ] as const) {
    await vi.advanceTimersByTimeAsync(wait)
    expect(overlay.back()).toBe(true)
    await vi.advanceTimersByTimeAsync(0)
    expect(overlay.isShowing()).toBe(loading)
  }
  await vi.runAllTimersAsync()
  expect(hear.mock.calls).toEqual([[new CancelledError()]])
  vi.useRealTimers()
})

test.each<
  [
    string,
    (handle: { close(value?: number): void }, fromContent: (value?: number) => void) => void,
    number | undefined,
    boolean,
  ]
>([
  ['its content', (_, close) => close(7), 7, true],
  ['the back key', () => overlay.back(), undefined, true],
  ['its handle', (handle) => handle.close(8), 8, false],
  ['dismiss', () => overlay.dismiss('a'), undefined, false],
  ['a dialog that replaces it', () => overlay.show('', { tag: 'a', keepSingle: true }), undefined, false],
  ['its closing page', () => overlay.setPages([]), undefined, false],
])('a dialog that is closed by %s resolves', async (_, act, value, byUser) => {
  const onDismiss = vi.fn()
  let close!: (value?: number) => void
  overlay.setPages(['page'])
  const dialog = overlay.show<number>((given) => ((close = given), 'x'), { tag: 'a', onDismiss })
  act(dialog, close)
  dialog.close(9)
  expect(await dialog).toBe(value)
  expect(onDismiss.mock.calls).toEqual([[byUser]])
})

test('a dialog is hidden while its page is covered, and closes with it', () => {
  overlay.setPages(['main', 'room'])
  overlay.show('', { tag: 'panel' })
  overlay.show('', { tag: 'ban', anyPage: true })
  overlay.setPages(['main', 'room', 'wallet'])
  overlay.dismiss()
  expect([tags(), overlay.isShowing('panel'), overlay.isShowing()]).toEqual(['panel', true, false])
  overlay.setPages(['main', 'room'])
  expect(overlay.isShowing()).toBe(true)
  overlay.show('', { tag: 'ban', anyPage: true })
  overlay.setPages(['login'])
  expect(tags()).toBe('ban')
})

describe('rendering', () => {
  let unmount: () => void
  const find = (id: string) => document.getElementById(id)!
  /** Runs the pending microtasks only. The browser could dispatch no event in that time. */
  const turn = async () => {
    for (let i = 0; i < 20; i++) await null
  }
  const render = (page: React.ReactNode) => {
    const root = createRoot(document.body.appendChild(document.createElement('div')))
    flushSync(() =>
      root.render(
        <OverlayHost overlay={overlay} loading={({ message }) => <b id="loading">{message}</b>}>
          {page}
        </OverlayHost>,
      ),
    )
    unmount = () => root.unmount()
  }
  afterEach(() => {
    unmount()
    document.body.replaceChildren()
  })

  test('the loading view is rendered and blocks all keys but Escape before the next event', async () => {
    render(<button id="pay" onClick={() => load('Paying')} />)
    const passes = (key: string) =>
      find('pay').dispatchEvent(new KeyboardEvent('keydown', { key, bubbles: true, cancelable: true }))
    find('pay').click()
    await turn()
    expect(find('loading').textContent).toBe('Paying')
    expect([passes('Enter'), passes('Escape')]).toEqual([false, true])
    overlay.dismiss()
    await turn()
    expect(find('loading')).toBeNull()
    expect(passes('Enter')).toBe(true)
  })

  test('a dialog keeps its DOM nodes and its state while other dialogs and pages open and close', async () => {
    const ended = vi.fn()
    const Game = () => {
      const [born] = useState(() => Math.random())
      useEffect(() => ended, [])
      return <i id="game">{born}</i>
    }
    render(null)
    overlay.setPages(['room'])
    const below = overlay.show('below')
    overlay.show(<Game />)
    await turn()
    const game = find('game')
    const born = game.textContent
    const moved = vi.fn()
    new MutationObserver(
      (records) => records.some(({ removedNodes }) => [...removedNodes].some((node) => node.contains(game))) && moved(),
    ).observe(document.body, { childList: true, subtree: true })
    below.close()
    overlay.show('above')
    overlay.setPages(['room', 'wallet'])
    await turn()
    await new Promise((resolve) => setTimeout(resolve, 300))
    overlay.setPages(['room'])
    await turn()
    expect([find('game'), find('game').textContent]).toEqual([game, born])
    expect([ended, moved].map((spy) => spy.mock.calls.length)).toEqual([0, 0])
  })

  test('a dialog may be opened while React renders a view', async () => {
    const error = vi.spyOn(console, 'error')
    const View = () => (useState(() => overlay.show(<i id="late" />)), null)
    render(null)
    overlay.show(<View />)
    await turn()
    expect(find('late')).not.toBeNull()
    expect(error).not.toHaveBeenCalled()
  })

  test('a dialog that replaces another one appears at once, with its own state', async () => {
    const Field = () => <input id="field" />
    render(null)
    overlay.show(<Field />, { tag: 'a', keepSingle: true })
    await turn()
    const [field, frame] = [find('field'), document.querySelector('[role=dialog]')]
    overlay.show(<Field />, { tag: 'a', keepSingle: true })
    await turn()
    expect([...document.querySelectorAll('[role=dialog]')]).toEqual([frame])
    expect(find('field')).not.toBe(field)
  })

  test('content that throws an error closes its own dialog only', async () => {
    vi.spyOn(console, 'error').mockImplementation(() => {})
    const Broken = () => {
      throw new Error('broken')
    }
    render(<i id="page" />)
    overlay.show('', { tag: 'sheet' })
    overlay.show(<Broken />, { tag: 'broken', backDismiss: false })
    await turn()
    expect([tags(), find('page') !== null]).toEqual(['sheet', true])
  })

  test('the focus moves into a dialog and back, and a closed dialog takes no second tap', async () => {
    render(<button id="open" />)
    find('open').focus()
    const dialog = overlay.show(<button id="confirm" />, { label: 'Leave?' })
    await turn()
    const box = document.querySelector<HTMLElement>('[role=dialog]')!
    expect([document.activeElement, box.ariaLabel ?? box.getAttribute('aria-label')]).toEqual([box, 'Leave?'])
    find('open').focus()
    expect(document.activeElement).toBe(find('confirm'))
    dialog.close()
    await turn()
    expect([document.activeElement, box.hasAttribute('inert')]).toEqual([find('open'), true])
    await vi.waitFor(() => expect(find('confirm')).toBeNull())
  })

  test('toasts are stacked, show the same text once, and close after two seconds', async () => {
    vi.useFakeTimers()
    render(null)
    for (const text of ['no coins', 'try later', 'no coins']) overlay.toast(text)
    await turn()
    expect([...document.querySelectorAll('p')].map((p) => p.textContent)).toEqual(['try later', 'no coins'])
    vi.advanceTimersByTime(2000)
    await turn()
    expect(document.querySelector('p')).toBeNull()
    vi.useRealTimers()
  })
})
