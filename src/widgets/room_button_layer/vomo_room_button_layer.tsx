import { useEffect, useState } from 'react'
import { lazyPage } from '#/router/lazy_page'
import { isInRoomProvider } from '#/services/room_manager/is_in_room'
import { roomManagerProvider } from '#/services/room_manager/room_manager'
import { useWatch } from '#/state/use_state_object'
import { useAfterPaint } from '#/utils/after_paint'
import type { Place } from './floating_room_button'

const FloatingRoomButton = lazyPage(async () => (await import('./floating_room_button')).FloatingRoomButton)

/** Layer above all pages. It shows the room button while the user is in a room whose page is closed. */
export function VomoRoomButtonLayer() {
  const room = useWatch(roomManagerProvider())
  const isInRoom = useWatch(isInRoomProvider())
  const away = useAfterPaint(isInRoom ? null : room) // one frame later, so that the room's page is drawn first
  const [place, setPlace] = useState<Place>()
  useEffect(() => void (room && FloatingRoomButton.load().catch(() => {})), [room]) // later, the network may be gone
  return (
    <div className="pointer-events-none absolute inset-0 overflow-clip">
      {away && <FloatingRoomButton room={away} place={place} setPlace={setPlace} />}
    </div>
  )
}
