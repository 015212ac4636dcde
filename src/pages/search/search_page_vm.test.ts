// @vitest-environment jsdom
import { afterEach, expect, test, vi } from 'vitest'
import { HomeApi } from '#/services/api/home_api'
import { StateObject } from '#/state/state_object'
import { SpUtil } from '#/utils/sp_util'
import { searchHistoryProvider } from './search_history'
import { userHitsProvider } from './search_hits'
import { searchPageVMProvider } from './search_page_vm'

vi.useFakeTimers()
afterEach(StateObject.reset)

const many = Array.from({ length: 25 }, (_, i) => `${i}`)
test.each([
  ['abc', ['x', 'abc', 'y'], ['abc', 'x', 'y']],
  ['new', many, ['new', ...many.slice(0, 24)]],
  ['  in the middle  ', [], ['in the middle']],
  ['   ', ['x'], ['x']],
])('a search for "%s" updates the history %j', async (text, before, after) => {
  await SpUtil.setStringList('search_history', before)
  searchHistoryProvider().listen()
  searchPageVMProvider().doSearch(text)
  await vi.runAllTimersAsync()
  expect(searchHistoryProvider().value).toEqual(after)
  expect(await SpUtil.getStringList('search_history', [])).toEqual(after)
})

test('the search follows the input, and after a submitted search an empty field keeps the results', async () => {
  const vm = searchPageVMProvider()
  vm.listen()
  const typed = async (text: string) => {
    vm.type(text)
    await vi.runAllTimersAsync()
    return vm.state.keyword
  }
  vm.type('k')
  expect(vm.state.keyword).toBe('')
  expect([await typed('kar '), await typed('')]).toEqual(['kar', ''])
  vm.doSearch('kar')
  expect([await typed(''), await typed('b')]).toEqual(['kar', 'b'])
})

test('a second search for the same keyword loads the results again, unless they are still loading', async () => {
  const search = vi.spyOn(HomeApi, 'searchUser').mockRejectedValueOnce('Not now').mockResolvedValue(null)
  userHitsProvider('ben').listen()
  for (const count of [1, 2, 3]) {
    searchPageVMProvider().doSearch('ben')
    await vi.runAllTimersAsync()
    expect(search).toHaveBeenCalledTimes(count)
  }
})
