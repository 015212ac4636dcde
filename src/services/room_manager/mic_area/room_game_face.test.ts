// @vitest-environment jsdom
import { expect, test, vi } from 'vitest'
import { FaceModel } from '#/model/room/face'
import { VomoResLoader } from '#/services/cache_manager/vomo_res_loader'
import { peer } from '#/testing/test_peer'
import { gameFaceResourceProvider } from './game_face_resource'
import { luckyDigitState, roomGameFaceStateProvider } from './room_game_face_state'
import { roomMicSeatControllerProvider } from './room_mic_seat_controller'

test.each([
  ['a hand game', 2, () => roomGameFaceStateProvider('7')],
  ['a lucky number', 4, () => luckyDigitState(3, '7')],
])('%s disappears from the seat one second after its result', async (_, type, end) => {
  vi.useFakeTimers()
  const seat = roomMicSeatControllerProvider('500', 1)
  seat.listen()
  seat.addFace('7', new FaceModel({ id: 1, type, staticPic: '', dynamicPic: 'a.zip', sort: 0 }))
  await vi.advanceTimersByTimeAsync(10_000)
  expect(seat.faceQueue.state).toHaveLength(1)
  end().ok()
  await vi.advanceTimersByTimeAsync(999)
  expect(seat.faceQueue.state).toHaveLength(1)
  await vi.advanceTimersByTimeAsync(1)
  expect(seat.faceQueue.state).toEqual([])
})

test('the files of a game are loaded again after a failure', async () => {
  vi.spyOn(console, 'error').mockImplementation(() => {})
  URL.createObjectURL = () => 'blob:'
  vi.spyOn(VomoResLoader, 'load').mockResolvedValueOnce(undefined)
  const game = gameFaceResourceProvider(`${peer.origin}/demo/games/hand.zip`)
  await expect(game.future).rejects.toThrow()
  game.retry()
  expect([...(await game.future).keys()]).toContain('rock.webp')
})
