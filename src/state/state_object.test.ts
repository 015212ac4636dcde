import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { AsyncStateObject, afterBuild, StateObject } from './state_object'

let log: string[] = []
const logged = () => log.splice(0)
const turns = () => vi.advanceTimersByTimeAsync(10)

beforeEach(() => {
  vi.useFakeTimers()
  log = []
  StateObject.onFailure = (provider, error) => log.push(`${provider}: ${error}`)
})
afterEach(() => {
  StateObject.reset()
  vi.useRealTimers()
})

class Count extends StateObject<number> {
  builds = 0
  constructor(readonly id: unknown = '') {
    super()
  }
  build() {
    this.builds++
    log.push(`build ${this.id}`)
    this.onDispose(() => log.push(`end ${this.id} at ${this.state}`))
    return 0
  }
}
const countProvider = Count.provider('countProvider')

test('an object without listeners is disposed one turn after its last use', async () => {
  countProvider('a').state = 5
  for (let turn = 0; turn < 5; turn++) {
    await vi.advanceTimersToNextTimerAsync()
    expect(countProvider('a').state).toBe(5)
  }
  const close = countProvider('a').listen()
  await turns()
  const closeNext = countProvider('a').listen()
  close()
  await turns()
  const object = countProvider('a')
  closeNext()
  expect(logged()).toEqual(['build a'])
  await turns()
  expect(countProvider.existing('a')).toBeUndefined()
  object.invalidate()
  expect(object.state).toBe(5)
  expect(logged()).toEqual(['end a at 5'])
  expect(countProvider('a').state).toBe(0)
})

test('an object with keepAlive is not disposed', async () => {
  const keptProvider = Count.provider('keptProvider', { keepAlive: true })
  keptProvider().state = 5
  await turns()
  expect(keptProvider().state).toBe(5)
})

test.each([
  { one: ['a'], other: ['a', undefined], isSame: true },
  { one: [], other: [null], isSame: true },
  { one: [], other: [''], isSame: false },
  { one: [null], other: [false], isSame: false },
  { one: [1], other: ['1'], isSame: false },
  { one: [2n ** 60n], other: [2n ** 60n], isSame: true },
  { one: [{ code: 'US', dates: [new Date(5)] }], other: [{ code: 'US', dates: [new Date(5)] }], isSame: true },
  { one: ['a', 1], other: ['a', 2], isSame: false },
])('the arguments $one and $other return the same object: $isSame', ({ one, other, isSame }) => {
  const provider = countProvider as (...args: unknown[]) => Count
  expect(provider(...one) === provider(...other)).toBe(isSame)
})

test('an invalidated object is rebuilt at once if it has listeners, otherwise on its next use', async () => {
  const [held, free] = [countProvider('held'), countProvider('free')]
  held.listen()
  held.state = free.state = 5
  logged()
  countProvider.invalidate()
  await Promise.resolve()
  expect(logged()).toEqual(['end held at 5', 'build held'])
  expect([held.state, held.builds, free.builds]).toEqual([0, 2, 1])
  free.listen()
  expect(free.builds).toBe(2)
  held.invalidate()
  held.state = 5
  await turns()
  expect(held.state).toBe(5)
})

test('after a failure, ensureLoaded() loads again, but reading the future does not', async () => {
  const build = vi.fn(async () => 'here').mockRejectedValueOnce(new Error('busy'))
  StateObject.onFailure = () => {}
  class Place extends AsyncStateObject<string> {
    build = build
  }
  const object = new Place()
  object.listen()
  await expect(object.future).rejects.toThrow('busy')
  await expect(object.future).rejects.toThrow('busy')
  expect([await object.ensureLoaded(), await object.ensureLoaded(), build.mock.calls.length]).toEqual([
    'here',
    'here',
    2,
  ])
  build.mockRejectedValueOnce(new Error('busy'))
  await expect(object.fetchLatest()).rejects.toThrow('busy')
  expect(await object.ensureLoaded()).toBe('here') // the old value is still there, but the last load has failed
  build.mockRejectedValueOnce(new Error('busy'))
  expect(await new Place().ensureLoaded()).toBe('here') // the first load was in flight, and failed
})

test('functions that wait for the end of a build run in order', async () => {
  class Caller extends StateObject<void> {
    build() {
      afterBuild(() => log.push('first'))
    }
  }
  Caller.provider('callerProvider')()
  afterBuild(() => log.push('second'))
  expect(logged()).toEqual([])
  await Promise.resolve()
  afterBuild(() => log.push('third'))
  expect(logged()).toEqual(['first', 'second', 'third'])
})

class Half extends StateObject<number> {
  build() {
    return Math.floor(this.watch(countProvider()) / 2)
  }
}
const halfProvider = Half.provider('halfProvider')
class Both extends StateObject<string> {
  build() {
    log.push('build both')
    return `${this.watch(halfProvider())} of ${this.watch(countProvider())}`
  }
}
const bothProvider = Both.provider('bothProvider')

test('an object is rebuilt once after several changes of what it watches, or earlier if it is read', async () => {
  const count = countProvider()
  count.listen(() => {
    if (count.state === 9) log.push(bothProvider().state)
  })
  bothProvider().listen((next, previous) => log.push(`${previous} → ${next}`))
  logged()
  count.state = 2
  count.state = 4
  expect(logged()).toEqual([])
  await turns()
  expect(logged()).toEqual(['build both', '0 of 0 → 2 of 4'])
  count.state = 9
  expect(logged()).toEqual(['build both', '2 of 4 → 4 of 9', '4 of 9'])
  await turns()
  expect(logged()).toEqual([])
})

test('a rebuild with an equal result does not rebuild the objects that watch it', async () => {
  class Reader extends StateObject<number> {
    build() {
      log.push('build reader')
      return this.watch(halfProvider())
    }
  }
  Reader.provider('readerProvider')().listen()
  logged()
  countProvider().state = 1
  await turns()
  expect(logged()).toEqual([])
})

test('timers stop when the object is disposed, and a disposed object starts none', async () => {
  class Clock extends StateObject<number> {
    build() {
      this.every(1000, () => this.state++)
      this.after(1500, () => log.push('after'))
      return 0
    }
    restart() {
      this.every(1000, () => log.push('late'))
    }
  }
  const clock = Clock.provider('clockProvider')()
  const close = clock.listen()
  await vi.advanceTimersByTimeAsync(2000)
  expect([clock.state, ...logged()]).toEqual([2, 'after'])
  close()
  await turns()
  expect(clock.isDisposed).toBe(true)
  clock.restart()
  expect(vi.getTimerCount()).toBe(0)
})

test('a failed build is reported with its provider, and so is a circular dependency', () => {
  class Broken extends StateObject<number> {
    build(): number {
      throw 'broken'
    }
  }
  const broken = Broken.provider('brokenProvider')()
  expect(() => broken.state).toThrow('brokenProvider has no state')
  broken.state = 1
  expect(broken.state).toBe(1)

  class Chicken extends StateObject<number> {
    build(): number {
      return eggProvider().state
    }
  }
  class Egg extends StateObject<number> {
    build(): number {
      return chickenProvider().state
    }
  }
  const chickenProvider = Chicken.provider('chickenProvider')
  const eggProvider = Egg.provider('eggProvider')
  chickenProvider()
  expect(logged()).toEqual([
    'brokenProvider: broken',
    'eggProvider: Error: chickenProvider has no state: its build failed or has not ended',
    'chickenProvider: Error: eggProvider has no state: its build failed or has not ended',
  ])
})

test('an override applies to new objects until the reset', () => {
  countProvider('a').state = 5
  countProvider.override(
    class extends Count {
      override build() {
        return 7
      }
    },
  )
  expect([countProvider('a').state, countProvider('b').state]).toEqual([5, 7])
  StateObject.reset()
  expect([countProvider('a').state, countProvider('b').state]).toEqual([0, 0])
})

test('unsubscribing from a disposed object does not dispose its successor', async () => {
  const close = countProvider().listen()
  StateObject.reset()
  const successor = countProvider()
  successor.listen()
  close()
  await turns()
  expect(countProvider()).toBe(successor)
})

let requests: { resolve(value: string): void; reject(error: unknown): void }[] = []
class Profile extends AsyncStateObject<string> {
  build() {
    return new Promise<string>((resolve, reject) => {
      requests.push({ resolve, reject })
    })
  }
}
const profileProvider = Profile.provider('profileProvider')
const heldProfile = () => {
  requests = []
  const profile = profileProvider()
  const states: unknown[] = []
  profile.listen((next) => states.push(next))
  return { profile, states }
}

test('an object without listeners is not disposed before its load has ended', async () => {
  const profile = profileProvider()
  await turns()
  expect(profileProvider.existing()).toBe(profile)
  requests.at(-1)!.resolve('Ana')
  expect(await profile.future).toBe('Ana')
  await turns()
  expect(profileProvider.existing()).toBeUndefined()
})

test('a reload keeps the previous value, and only the latest response counts', async () => {
  const { profile, states } = heldProfile()
  const future = profile.future
  profile.invalidate()
  await turns()
  requests[1]!.resolve('outdated in the same turn')
  profile.invalidate()
  await turns()
  requests[2]!.resolve('newest')
  requests[0]!.reject('late')
  expect(await future).toBe('newest')
  profile.invalidate()
  await turns()
  expect(states).toEqual([
    { isLoading: true },
    { isLoading: true },
    { value: 'newest' },
    { value: 'newest', isLoading: true },
  ])
  expect(logged()).toEqual([])
})

test('a patch during a load is also applied to the response, once', async () => {
  const { profile } = heldProfile()
  profile.patch((name) => `${name}!`)
  requests[0]!.resolve('Ana')
  expect(await profile.future).toBe('Ana!')
  profile.invalidate()
  await turns()
  profile.patch((name) => `${name}?`)
  expect(profile.value).toBe('Ana!?')
  requests[1]!.resolve('Bea')
  expect(await profile.future).toBe('Bea?')
  profile.patch((name) => name.toUpperCase())
  expect(profile.state).toEqual({ value: 'BEA?' })
})

test('a failed load keeps the previous value and rejects the future', async () => {
  const { profile } = heldProfile()
  profile.value = 'Ana'
  requests[0]!.resolve('older')
  await turns()
  expect(await profile.future).toBe('Ana')
  profile.invalidate()
  await turns()
  requests[1]!.reject('offline')
  await turns()
  expect(profile.state).toEqual({ value: 'Ana', isLoading: false, error: 'offline' })
  await expect(profile.future).rejects.toBe('offline')
  expect(logged()).toEqual(['profileProvider: offline'])
  profile.value = 'Bea'
  expect(profile.state).toEqual({ value: 'Bea' })
})

test('code that waits for data of a user gives up when another user signs in', async () => {
  const { profile } = heldProfile()
  const waiting = Promise.allSettled([profile.future, profile.ensureLoaded()])
  StateObject.resetForNextUser('signed out')
  await turns()
  requests.at(-1)!.resolve('Ben')
  const rejected = { status: 'rejected', reason: 'signed out' }
  expect(await waiting).toEqual([rejected, rejected])
  expect(await profile.future).toBe('Ben')
})

test('a response after the disposal changes nothing', async () => {
  const { states } = heldProfile()
  StateObject.reset()
  requests[0]!.reject('late')
  await turns()
  expect([states, logged()]).toEqual([[], []])
})

test('a build can keep its object alive during its work', async () => {
  class Wheel extends StateObject<string> {
    build() {
      void this.keepAliveDuring(new Promise((resolve) => setTimeout(resolve, 500))).then(() => {
        this.state = 'wheel'
        log.push(this.state)
      })
      return 'none'
    }
  }
  const wheelProvider = Wheel.provider('wheelProvider')
  wheelProvider()
  await vi.advanceTimersByTimeAsync(499)
  expect(wheelProvider.existing()?.state).toBe('none')
  await turns()
  expect(logged()).toEqual(['wheel'])
  expect(wheelProvider.existing()).toBeUndefined()
})
