// @vitest-environment jsdom

import { act } from 'react'
import { createRoot } from 'react-dom/client'
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { RankResponse, UserRankInfo } from '#/model/home/rank'
import { CommonApi } from '#/services/api/common_api'
import { StateObject } from '#/state/state_object'
import { RankContent } from './rank_content'
import { rankRequestDataProvider } from './rank_data'

const drawn = vi.hoisted(() => vi.fn())
vi.mock('./vomo_rank_list_cell', () => ({ VomoRankListCell: drawn }))

const rank = (countdown: number, places = 1) => {
  const users = Array.from({ length: places }, (_, i) => {
    const none = { avatar: null, nick: null, userLevel: null, avatarWidget: null, tagPic: null }
    return new UserRankInfo({ ...none, uid: i, userNo: i, gender: 0, rankVal: 1, seqNo: i + 1, country: 'SA' })
  })
  return new RankResponse({ rankVOs: users, me: users[0]!, countdown })
}
const ask = vi.spyOn(CommonApi, 'getUserRank')
beforeEach(() => {
  vi.useFakeTimers()
  ask.mockReset()
})
afterEach(() => {
  StateObject.reset()
  vi.useRealTimers()
})

test('a late response doesn’t replace a newer one', async () => {
  const answers: ((ranks: RankResponse) => void)[] = []
  ask.mockImplementation(() => new Promise((answer) => answers.push(answer)))
  const ranking = rankRequestDataProvider('appWealth', 'daily')
  ranking.listen()
  void ranking.refresh()
  await vi.advanceTimersByTimeAsync(0)
  answers[1]!(rank(0, 2))
  answers[0]!(rank(0, 1))
  await vi.advanceTimersByTimeAsync(0)
  expect(ranking.value?.ranks?.rankVOs).toHaveLength(2)
})

test.each([
  ['is loaded again when its period ends', 3, 4000, 2],
  ['isn’t loaded again if its period had already ended', 0, 60_000, 1],
  ['isn’t loaded again at once if its period lasts 31 days', 31 * 86_400, 60_000, 1],
])('a ranking %s', async (_, countdown, time, requests) => {
  ask.mockResolvedValueOnce(rank(countdown)).mockResolvedValue(rank(86_400))
  rankRequestDataProvider('appCharm', 'monthly').listen()
  await vi.advanceTimersByTimeAsync(time)
  expect(ask).toHaveBeenCalledTimes(requests)
})

test('each second, only the countdown renders again, not the rows', async () => {
  vi.stubGlobal('IS_REACT_ACT_ENVIRONMENT', true)
  const observer = class {
    observe() {}
    disconnect() {}
  }
  for (const name of ['ResizeObserver', 'IntersectionObserver']) vi.stubGlobal(name, observer) // jsdom has none
  ask.mockResolvedValue(rank(100, 150))
  const ranking = rankRequestDataProvider('appWealth', 'weekly', '500', true)
  const box = document.body.appendChild(document.createElement('div'))
  const root = createRoot(box)
  await act(async () => root.render(<RankContent ranking={ranking} kind="appWealth" winners={1} podium={() => null} />))
  const time = () => box.querySelector('[role=timer]')!.textContent
  const [before, rows] = [time(), drawn.mock.calls.length]
  expect(rows).toBeGreaterThanOrEqual(12)
  for (let i = 0; i < 3; i++) await act(() => vi.advanceTimersByTimeAsync(1000))
  expect(time()).not.toBe(before)
  expect(drawn).toHaveBeenCalledTimes(rows)
  act(() => root.unmount())
})
