// @vitest-environment jsdom
import { expect, test, vi } from 'vitest'
import { RoomLobbyBigWinPushModel } from '#/model/home/game_big_win'
import { gameAlertBigWinControllerProvider } from '#/services/room_manager/big_win/game_alert_big_win_controller'
import { peer } from '#/testing/test_peer'
import { bigWinResultProvider } from './big_win_result'

test('the winners of a round appear when it ends', async () => {
  const path = '/gameBigWin/getGameBigWinRank'
  peer.script(path, { data: { winUserList: [] } })
  peer.script(path, { data: { winUserList: [{ nick: 'Ben' }] } })
  const result = bigWinResultProvider('1', 2)
  result.listen()
  await result.future
  gameAlertBigWinControllerProvider().state = new RoomLobbyBigWinPushModel({ gameBigWinId: '1', curRound: 3 })
  await vi.waitFor(() => expect(result.value?.winUserList?.[0]?.nick).toBe('Ben'))
})
