import { useEffect } from 'react'
import { router } from '#/router/app_router'
import { isRoomOnScreen } from '#/services/room_manager/is_in_room'
import { roomLuckyWheelProvider } from '#/services/room_manager/lucky_wheel/room_lucky_wheel'
import { useWatch } from '#/state/use_state_object'
import { showLuckyWheel } from './vomo_room_lucky_wheel_base_dialog'

/**
 * Shows the lucky wheel to everybody when it opens and when it begins to turn. In between, who puts it away has peace.
 * Who is on another page sees it when he comes back.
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
