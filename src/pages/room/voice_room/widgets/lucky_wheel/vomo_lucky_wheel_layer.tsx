import { useEffect } from 'react'
import { router } from '#/router/app_router'
import { isRoomOnScreen } from '#/services/room_manager/is_in_room'
import { roomLuckyWheelProvider } from '#/services/room_manager/lucky_wheel/room_lucky_wheel'
import { useWatch } from '#/state/use_state_object'
import { showLuckyWheel } from './vomo_room_lucky_wheel_base_dialog'

/**
 * Opens the lucky wheel once when it is created or the user enters the room, and again when it starts to spin. In
 * between, the user can close it. If they are on another page, the wheel opens when they return to the room.
 */
export function VomoLuckyWheelLayer({ roomId }: { roomId: string }) {
  const wheel = roomLuckyWheelProvider(roomId)
  const stage = useWatch(wheel, ({ value }) => value && `${value.id} ${value.wheelStatus}`)
  const isOnScreen = useWatch(router, isRoomOnScreen)
  useEffect(() => {
    if (!stage || stage === wheel.shown || !isOnScreen) return
    wheel.shown = stage
    showLuckyWheel(roomId)
  }, [stage, wheel, roomId, isOnScreen])
  return null
}
