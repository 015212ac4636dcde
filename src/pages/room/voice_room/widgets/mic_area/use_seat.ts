import { useCallback, useSyncExternalStore } from 'react'
import type { RoomMicModel } from '#/model/room/room_mic'
import { uidOn } from '#/services/room_manager/mic_area/room_mic_data_list'
import type { RoomMicSeatController } from '#/services/room_manager/mic_area/room_mic_seat_controller'
import { isMe } from '#/services/state_manager/authentication_state'
import { useSubscribe } from '#/state/use_state_object'

/** Milliseconds. */
const REST = 150
const changed = new Set<() => void>()
let rest = 0

function drawAll() {
  changed.forEach((draw) => draw())
  changed.clear()
  clearTimeout(rest)
  rest = window.setTimeout(() => {
    rest = 0
    if (changed.size) drawAll()
  }, REST)
}

/**
 * A seat as it is to be drawn. All that have changed are drawn together, so that nobody sits on two: at once when the user's
 * own is among them, since he may not be heard while he looks muted, else after a rest from the last time.
 */
export function useSeat(controller: RoomMicSeatController): RoomMicModel {
  const subscribe = useSubscribe(controller)
  const listen = useCallback(
    (draw: () => void) =>
      subscribe((...seats) => {
        changed.add(draw)
        if (!rest || seats.some((seat) => isMe(uidOn(seat)))) queueMicrotask(drawAll)
      }),
    [subscribe],
  )
  return useSyncExternalStore(listen, () => controller.state)
}
