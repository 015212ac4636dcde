// @vitest-environment jsdom
import { Activity, act, lazy, memo, type ReactNode, Suspense, useLayoutEffect, useState } from 'react'
import { createRoot, type Root } from 'react-dom/client'
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { AsyncStateObject, StateObject } from './state_object'
import { useListen, useReload, useThrottledWatch, useWatch } from './use_state_object'
import { VisibilityContext } from './visibility'

Object.assign(globalThis, { IS_REACT_ACT_ENVIRONMENT: true })
const page = document.createElement('div')
let root: Root
const render = (view: ReactNode) => act(async () => root.render(view))
const turns = () =>
  act(async () => {
    for (let turn = 0; turn < 5; turn++)
      await new Promise((resolve) => {
        setTimeout(resolve)
      })
  })
const complaints = vi.spyOn(console, 'error')

let log: string[] = []
beforeEach(() => {
  log = []
  root = createRoot(page)
})
afterEach(async () => {
  await act(async () => root.unmount())
  StateObject.reset()
  expect(complaints).not.toHaveBeenCalled()
})

class Total extends StateObject<number> {
  build() {
    return 0
  }
}
const totalProvider = Total.provider('totalProvider')
class Room extends StateObject<string> {
  constructor(readonly id: string) {
    super()
  }
  build() {
    log.push(`build ${this.id}`)
    this.onDispose(() => log.push(`end ${this.id}`))
    totalProvider().state++
    totalProvider().state++
    return `room ${this.id}`
  }
}
const roomProvider = Room.provider('roomProvider')
const ShowRoom = ({ id }: { id: string }) => <i>{useWatch(roomProvider(id))}</i>

test('a build that runs while React renders may set a state that other views show', async () => {
  const ShowTotal = () => {
    const [heard, setHeard] = useState<number[]>([])
    useListen(totalProvider(), (next) => setHeard((before) => [...before, next]))
    return (
      <b>
        {useWatch(totalProvider())}: {heard.join()}
      </b>
    )
  }
  await render(<ShowTotal />)
  await render(
    <>
      <ShowTotal />
      <ShowRoom id="a" />
    </>,
  )
  expect(page.textContent).toBe('2: 1,2room a')
})

test('an object is kept while its views replace each other, and rebuilt after it was unused', async () => {
  await render(<ShowRoom key="1" id="a" />)
  await render(<ShowRoom key="2" id="a" />)
  await turns()
  expect(log).toEqual(['build a'])
  await render(null)
  await turns()
  await render(<ShowRoom id="a" />)
  expect(log).toEqual(['build a', 'end a', 'build a'])
})

test('a view keeps its object while a lazy view beside it delays the first commit', async () => {
  let load = (_module: { default: () => ReactNode }) => {}
  const Late = lazy(
    () =>
      new Promise<{ default: () => ReactNode }>((resolve) => {
        load = resolve
      }),
  )
  await render(
    <Suspense>
      <ShowRoom id="a" />
      <Late />
    </Suspense>,
  )
  await turns()
  await act(async () => load({ default: () => <b>late</b> }))
  expect(page.textContent).toBe('room alate')
  expect(log).toEqual(['build a'])
})

test('a hidden view releases its objects and gets new ones when it is shown again', async () => {
  const IsA = () => <b>{useWatch(roomProvider('a'), (room) => room === 'room a') && ' is a'}</b>
  const show = (mode: 'visible' | 'hidden') =>
    render(
      <Activity mode={mode}>
        <ShowRoom id="a" />
        <IsA />
      </Activity>,
    )
  await show('visible')
  await show('hidden')
  await turns()
  await show('visible')
  expect(log).toEqual(['build a', 'end a', 'build a'])
  await act(async () => {
    roomProvider('a').state = 'changed'
  })
  expect(page.textContent).toBe('changed')
})

test('a change inside the state renders the view, but a view of a part only if that part changes', async () => {
  class Songs extends StateObject<string[]> {
    build(): string[] {
      return []
    }
    add(song: string) {
      this.state.push(song)
      this.notifyListeners()
    }
  }
  const songsProvider = Songs.provider('songsProvider')
  const All = () => <b>{useWatch(songsProvider()).join()}</b>
  const IsLong = memo(() => {
    log.push('part')
    return <i>{useWatch(songsProvider(), (songs) => songs.length > 1) ? ' long' : ' short'}</i>
  })
  const Nothing = () => useWatch<string[]>(undefined)?.length
  await render(
    <>
      <All />
      <IsLong />
      <Nothing />
    </>,
  )
  await act(async () => songsProvider().add('a'))
  expect(page.textContent).toBe('a short')
  expect(log).toEqual(['part'])
  await act(async () => songsProvider().add('b'))
  expect(page.textContent).toBe('a,b long')
})

test('a view loads the state again when it opens, but not if it has just caused the first load', async () => {
  class Loads extends AsyncStateObject<number> {
    build = async () => log.push('load')
  }
  const loadsProvider = Loads.provider('loadsProvider')
  const Page = () => {
    useReload(loadsProvider())
    return <b>{useWatch(loadsProvider()).value}</b>
  }
  await render(<Page key="below" />)
  expect(page.textContent).toBe('1')
  await render([<Page key="below" />, <Page key="above" />])
  expect(page.textContent).toBe('22')
})

test('a throttled view does not render while it is covered, and catches up when it is uncovered', async () => {
  const ShowCalmly = () => <i>{useThrottledWatch(totalProvider())}</i>
  const show = (isSeen: boolean) =>
    render(
      <VisibilityContext value={isSeen}>
        <ShowCalmly />
      </VisibilityContext>,
    )
  vi.useFakeTimers()
  await show(false)
  totalProvider().state = 7
  await act(() => vi.advanceTimersByTimeAsync(10_000))
  expect(page.textContent).toBe('0')
  await show(true)
  await act(() => vi.advanceTimersByTimeAsync(1))
  vi.useRealTimers()
  expect(page.textContent).toBe('7')
})

test('a throttled view shows the last of many fast changes', async () => {
  const ShowCalmly = () => {
    const total = useThrottledWatch(totalProvider())
    log.push(`${total}`)
    return <i>{total}</i>
  }
  const ChangeInBetween = () => {
    useLayoutEffect(() => void totalProvider().state++, [])
    return <ShowCalmly />
  }
  vi.useFakeTimers()
  await render(<ChangeInBetween />)
  for (let i = 0; i < 50; i++) totalProvider().state++
  await act(() => vi.advanceTimersByTimeAsync(1000))
  vi.useRealTimers()
  expect(log).toEqual(['0', '51'])
})
