// @vitest-environment jsdom
import { act } from 'react'
import { createRoot } from 'react-dom/client'
import { afterEach, expect, test, vi } from 'vitest'
import { RoomMicModel } from '#/model/room/room_mic'
import { RoomMicDataList, roomMicDataListProvider, uidOn } from '#/services/room_manager/mic_area/room_mic_data_list'
import { roomMicSeatControllerProvider } from '#/services/room_manager/mic_area/room_mic_seat_controller'
import { AuthenticationUID, authenticationUIDProvider } from '#/services/state_manager/authentication_state'
import { StateObject } from '#/state/state_object'
import { useSeat } from './use_seat'

Object.assign(globalThis, { IS_REACT_ACT_ENVIRONMENT: true })
vi.useFakeTimers()
afterEach(StateObject.reset)

const me = 5
const seats = (uids: string) =>
  [...uids].map((uid, position) =>
    RoomMicModel.fromJson({
      position,
      isLock: false,
      isMute: false,
      roomUserBaseDto: Number(uid)
        ? { userBase: { uid: Number(uid), nick: '', gender: 1 }, roomIdentity: 'ROOM_AUDIENCE' }
        : null,
    }),
  )
const Seat = ({ position }: { position: number }) => uidOn(useSeat(roomMicSeatControllerProvider('77', position))) ?? 0

test('changes are rendered together every 150 ms, or at once if they include the own seat', async () => {
  authenticationUIDProvider.override(
    class extends AuthenticationUID {
      override build() {
        return Promise.resolve(me)
      }
    },
  )
  roomMicDataListProvider.override(
    class extends RoomMicDataList {
      override build() {
        return Promise.resolve(seats('0000'))
      }
    },
  )
  const list = roomMicDataListProvider('77')
  list.listen()
  await Promise.all([list.future, authenticationUIDProvider().future])
  const page = document.createElement('div')
  const root = createRoot(page)
  await act(async () => root.render([0, 1, 2, 3].map((position) => <Seat key={position} position={position} />)))

  const drawn: (string | null)[] = []
  for (const [uids, pause] of [
    ['7000', 0],
    ['0700', 0],
    ['0075', 0],
    ['7500', 0],
    ['8500', 0],
    ['0580', 150],
  ] as const) {
    await act(async () => {
      list.refresh(seats(uids))
      await vi.advanceTimersByTimeAsync(pause)
    })
    drawn.push(page.textContent)
  }
  expect(drawn).toEqual(['7000', '7000', '0075', '7500', '7500', '0580'])
  await act(async () => root.unmount())
})
