// @vitest-environment jsdom
import { afterEach, expect, test, vi } from 'vitest'
import { longLinkGlobalLobbyHandlerProvider } from '#/services/long_link/handlers/long_link_global_lobby_handler'
import { longLinkGlobalUserHandlerProvider } from '#/services/long_link/handlers/long_link_global_user_handler'
import { longLinkManagerProvider } from '#/services/long_link/long_link_manager'
import { peer } from '#/testing/test_peer'
import { GameBrowserPage } from '#/utils/links/game_browser_page'
import { gameAlertBigWinControllerProvider } from './game_alert_big_win_controller'

const bigWin = () => gameAlertBigWinControllerProvider().state
const status = (news: object) => peer.push('global_lobby', 'RoomLobbyBigWinStatusEvent', { gameBigWinId: '1', ...news })
const prize = (news: object) => peer.push('global:1001', 'RoomLobbyBigWinPrizeEvent', { gameBigWinId: '1', ...news })

async function start() {
  longLinkManagerProvider().listen()
  gameAlertBigWinControllerProvider().listen()
  for (const channel of [longLinkGlobalLobbyHandlerProvider(), longLinkGlobalUserHandlerProvider()])
    await channel.subscribed(5000)
}
afterEach(() => vi.useRealTimers())

test('pushes update the big win, and one without an id ends it', async () => {
  await start()
  status({ status: 1, bigWinTotalCoins: 500 })
  await vi.waitFor(() => expect(bigWin()).toMatchObject({ status: 1, bigWinTotalCoins: 500 }))
  status({ gameBigWinId: null, status: 2 })
  await vi.waitFor(() => expect(bigWin()).toBeNull())
})

test('while a winner is congratulated, new statuses are delayed, and outdated ones are dropped', async () => {
  await start()
  prize({ status: 2, userWinCoins: 90 })
  await vi.waitFor(() => expect(bigWin()?.userWinCoins).toBe(90))
  vi.spyOn(GameBrowserPage, 'isExist').mockReturnValue(true)
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout'], shouldAdvanceTime: true })
  status({ status: 2, curRound: 2 })
  prize({ status: 2, curRound: 3, userWinCoins: 40 })
  await vi.waitFor(() => expect(bigWin()?.userWinCoins).toBe(40))
  await vi.advanceTimersByTimeAsync(15_000)
  expect(bigWin()?.curRound).toBe(3)
  status({ status: 3, curRound: 4 })
  await vi.advanceTimersByTimeAsync(14_000)
  expect(bigWin()?.curRound).toBe(3)
  await vi.advanceTimersByTimeAsync(2000)
  await vi.waitFor(() => expect(bigWin()?.curRound).toBe(4))
})

test('a failed request keeps the current big win', async () => {
  await start()
  status({ status: 1, bigWinTotalCoins: 500 })
  await vi.waitFor(() => expect(bigWin()?.bigWinTotalCoins).toBe(500))
  peer.script('/gameBigWin/getGameBigWinShow', { status: 503 }, 4)
  await expect(gameAlertBigWinControllerProvider().getBigWinShow()).rejects.toThrow()
  expect(bigWin()?.bigWinTotalCoins).toBe(500)
})

test("pushes are ignored if the server doesn't offer big wins", async () => {
  peer.script('/api/resource/function2', { data: [] })
  await start()
  status({ status: 1 })
  prize({ status: 1 })
  await new Promise((done) => setTimeout(done, 50))
  expect(bigWin()).toBeNull()
})
