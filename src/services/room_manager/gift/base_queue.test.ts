import { afterEach, expect, test } from 'vitest'
import { StateObject } from '#/state/state_object'
import { BaseQueue } from './base_queue'

afterEach(StateObject.reset)

const playing = (queue: BaseQueue<string>) => queue.state.map(({ data, place }) => `${data}${place}`)
const end = (queue: BaseQueue<string>) => queue.removeTask(queue.state[0]!)

test("effects play one at a time, and the user's own ones before those of others", () => {
  const queue = new BaseQueue<string>()
  const shown: string[][] = []
  queue.listen(() => shown.push(playing(queue)))
  for (const data of ['a', 'b', 'c']) queue.addTask(data)
  queue.addTask('mine', { isSelf: true })
  for (let i = 0; i < 5; i++) if (queue.state.length) end(queue)
  expect(shown).toEqual([['a0'], ['mine0'], ['b0'], ['c0'], []])
})

test("removing the same effect twice doesn't remove the next one", () => {
  const queue = new BaseQueue<string>()
  for (const data of ['a', 'b', 'c']) queue.addTask(data)
  const [first] = queue.state
  queue.removeTask(first!)
  queue.removeTask(first!)
  expect(playing(queue)).toEqual(['b0'])
})

test('in a queue with several places, effects keep their place while others start and end', () => {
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

test('an effect that was added by `addNext` plays next, right after its cause', () => {
  const queue = new BaseQueue<string>()
  for (const data of ['a', 'gift', 'b', 'gift!']) queue.addTask(data)
  queue.addTask('mine', { isSelf: true })
  queue.addNext('rocket', (data) => data.startsWith('gift'))
  queue.addNext('second rocket')
  const seen: string[] = []
  for (; queue.state.length; end(queue)) seen.push(queue.state[0]!.data)
  expect(seen).toEqual(['a', 'gift!', 'rocket', 'second rocket', 'mine', 'gift', 'b'])
})

test('if 1000 effects are added, only the first and the latest 30 play', () => {
  const queue = new BaseQueue<string>()
  for (let i = 0; i < 1000; i++) queue.addTask(`${i}.`)
  const seen: string[] = []
  for (; queue.state.length; end(queue)) seen.push(...playing(queue))
  expect(seen).toHaveLength(31)
  expect(seen.slice(0, 2)).toEqual(['0.0', '970.0'])
})

test('if effects are switched off, the current one ends and the waiting ones are dropped', () => {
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
