import { useEffect, useState } from 'react'
import { lazyPage } from '#/router/lazy_page'
import { isInRoomProvider } from '#/services/room_manager/is_in_room'
import { roomManagerProvider } from '#/services/room_manager/room_manager'
import { useWatch } from '#/state/use_state_object'
import { useAfterPaint } from '#/utils/after_paint'
import type { Place } from './floating_room_button'

const FloatingRoomButton = lazyPage(async () => (await import('./floating_room_button')).FloatingRoomButton)

/** Lies above the pages, with a button while a room runs without its own. */
export function VomoRoomButtonLayer() {
  const room = useWatch(roomManagerProvider())
  const isInRoom = useWatch(isInRoomProvider())
  const away = useAfterPaint(isInRoom ? null : room) // comes and goes with the room's page
  const [place, setPlace] = useState<Place>()
  useEffect(() => void (room && FloatingRoomButton.load().catch(() => {})), [room]) // there may be no network later
  return (
    <div className="pointer-events-none absolute inset-0 overflow-clip">
      {away && <FloatingRoomButton room={away} place={place} setPlace={setPlace} />}
    </div>
  )
}
