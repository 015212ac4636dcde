import { afterEach, expect, test } from 'vitest'
import { StateObject } from '#/state/state_object'
import { BaseQueue } from './base_queue'

afterEach(StateObject.reset)

const playing = (queue: BaseQueue<string>) => queue.state.map(({ data, place }) => `${data}${place}`)
const end = (queue: BaseQueue<string>) => queue.removeTask(queue.state[0]!)

test('effects play one at a time, own ones before those that waited longer', () => {
  const queue = new BaseQueue<string>()
  const shown: string[][] = []
  queue.listen(() => shown.push(playing(queue)))
  for (const data of ['a', 'b', 'c']) queue.addTask(data)
  queue.addTask('mine', { isSelf: true })
  for (let i = 0; i < 5; i++) if (queue.state.length) end(queue)
  expect(shown).toEqual([['a0'], ['mine0'], ['b0'], ['c0'], []])
})

test('an end that is reported again ends nothing else', () => {
  const queue = new BaseQueue<string>()
  for (const data of ['a', 'b', 'c']) queue.addTask(data)
  const [first] = queue.state
  queue.removeTask(first!)
  queue.removeTask(first!)
  expect(playing(queue)).toEqual(['b0'])
})

test('with several places, each effect keeps its own while others come and go', () => {
  class Wide extends BaseQueue<string> {
    protected override readonly places = 3
  }
  const queue = new Wide()
  for (const data of ['a', 'b', 'c', 'd']) queue.addTask(data, { key: data })
  queue.addTask('d again', { key: 'd' })
  end(queue)
  expect(playing(queue)).toEqual(['b1', 'c2', 'd0'])
  queue.removeTask({ key: 'd' })
  expect(playing(queue)).toEqual(['b1', 'c2'])
})

test('what is urgent plays next, after the one that has caused it', () => {
  const queue = new BaseQueue<string>()
  for (const data of ['a', 'gift', 'b', 'gift!']) queue.addTask(data)
  queue.addTask('mine', { isSelf: true })
  queue.addNext('rocket', (data) => data.startsWith('gift'))
  queue.addNext('second rocket')
  const seen: string[] = []
  for (; queue.state.length; end(queue)) seen.push(queue.state[0]!.data)
  expect(seen).toEqual(['a', 'gift!', 'rocket', 'second rocket', 'mine', 'gift', 'b'])
})

test('after a storm only the latest ones still play', () => {
  const queue = new BaseQueue<string>()
  for (let i = 0; i < 1000; i++) queue.addTask(`${i}.`)
  const seen: string[] = []
  for (; queue.state.length; end(queue)) seen.push(...playing(queue))
  expect(seen).toHaveLength(31)
  expect(seen.slice(0, 2)).toEqual(['0.0', '970.0'])
})

test('when they are switched off, the one that plays is the last', () => {
  let isOn = true
  class Switched extends BaseQueue<string> {
    protected override isWanted() {
      return isOn
    }
  }
  const queue = new Switched()
  queue.addTask('a')
  queue.addTask('b')
  isOn = false
  queue.addTask('c')
  expect(playing(queue)).toEqual(['a0'])
  end(queue)
  isOn = true
  expect(playing(queue)).toEqual([])
  queue.addTask('d')
  expect(playing(queue)).toEqual(['d0'])
})
