import { useCallback, useSyncExternalStore } from 'react'
import type { RoomMicModel } from '#/model/room/room_mic'
import { uidOn } from '#/services/room_manager/mic_area/room_mic_data_list'
import type { RoomMicSeatController } from '#/services/room_manager/mic_area/room_mic_seat_controller'
import { isMe } from '#/services/state_manager/authentication_state'
import { useSubscribe } from '#/state/use_state_object'

/** Minimum time between two renderings of changed seats, in milliseconds. The user's own seat doesn't wait for it. */
const MIN_INTERVAL = 150
const pendingRenders = new Set<() => void>()
let timer = 0

function renderChangedSeats() {
  pendingRenders.forEach((draw) => draw())
  pendingRenders.clear()
  clearTimeout(timer)
  timer = window.setTimeout(() => {
    timer = 0
    if (pendingRenders.size) renderChangedSeats()
  }, MIN_INTERVAL)
}

/**
 * Returns the state of a seat. Changed seats are rendered together, at most every 150 ms: a user who moves would
 * otherwise appear on two seats for a moment. A change of the signed-in user's own seat is rendered at once, so that
 * they don't look muted while others can hear them.
 */
export function useSeat(controller: RoomMicSeatController): RoomMicModel {
  const subscribe = useSubscribe(controller)
  const listen = useCallback(
    (draw: () => void) =>
      subscribe((...seats) => {
        pendingRenders.add(draw)
        if (!timer || seats.some((seat) => isMe(uidOn(seat)))) queueMicrotask(renderChangedSeats)
      }),
    [subscribe],
  )
  return useSyncExternalStore(listen, () => controller.state)
}
