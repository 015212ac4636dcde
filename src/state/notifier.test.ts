import { expect, test, vi } from 'vitest'
import { Notifier } from './notifier'

test('each listener gets every change, in order, before the assignment returns', () => {
  const count = new Notifier(0)
  const log: string[] = []
  count.listen((next, previous) => {
    log.push(`first ${previous}→${next}`)
    if (next === 1) {
      count.state = 2
      log.push('first goes on')
    }
  })
  count.listen((next, previous) => {
    log.push(`second ${previous}→${next}`)
    if (next === 2) count.state = 3
  })
  count.state = 1
  expect(log).toEqual([
    'first 0→1',
    'second 0→1',
    'first 1→2',
    'second 1→2',
    'first 2→3',
    'second 2→3',
    'first goes on',
  ])
})

test.each([
  {
    name: 'setting the same state',
    change: (list: Notifier<number[]>) => {
      const { state } = list
      list.state = state
    },
    heard: 0,
  },
  {
    name: 'setting an equal state',
    change: (list: Notifier<number[]>) => {
      list.state = [1]
    },
    heard: 1,
  },
  {
    name: 'notifyListeners()',
    change: (list: Notifier<number[]>) => {
      list.notifyListeners()
    },
    heard: 1,
  },
])('$name calls listeners $heard times', ({ change, heard }) => {
  const list = new Notifier([1])
  const hear = vi.fn()
  list.listen(hear)
  change(list)
  expect(hear).toHaveBeenCalledTimes(heard)
  expect(list.version).toBe(heard)
})

test('if a listener throws or unsubscribes another one, the rest are still called', () => {
  const uncaught: unknown[] = []
  const later = vi.spyOn(globalThis, 'queueMicrotask').mockImplementation((call) => {
    try {
      call()
    } catch (error) {
      uncaught.push(error)
    }
  })
  const count = new Notifier(0)
  const log: string[] = []
  count.listen(() => {
    leave()
    throw 'failed'
  })
  const leave = count.listen(() => log.push('left'))
  count.listen(() => log.push('stayed'))
  count.state = 1
  later.mockRestore()
  expect([log, uncaught]).toEqual([['stayed'], ['failed']])
})
