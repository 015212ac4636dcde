import { roomAnnouncementProvider } from '#/services/room_manager/chat_area/room_announcement'
import { useWatch } from '#/state/use_state_object'

/**
 * Shows the room's description for 3 seconds. It appears 4 seconds after the room has loaded, and after each change.
 */
export function VomoRoomAnnouncementLayer({ roomId }: { roomId: string }) {
  const text = useWatch(roomAnnouncementProvider(roomId))
  return (
    text && (
      <div className="absolute start-16 top-96 pt-safe">
        <div className="w-200 rounded-w-12 bg-black/75 p-12 backdrop-blur-sm text-white transition-opacity duration-300 starting:opacity-0 sp-14">
          <p dir="auto" className="line-clamp-8 whitespace-pre-line wrap-anywhere">
            {text}
          </p>
        </div>
      </div>
    )
  )
}
