import { useMemo } from 'react'
import { useExitAnimation } from '#/overlay/use_exit_animation'
import { giftFlowingQueueProvider } from '#/services/room_manager/gift/gift_flowing_queue'
import { useThrottledWatch } from '#/state/use_state_object'
import { VomoGiftFlowingWidget } from './vomo_gift_flowing_widget'

const places = ['', 'translate-y-54']

/** Shows the latest two notices about gifts in the room: who sent which gift to whom, and how many. */
export function VomoGiftFlowingLayer({ roomId }: { roomId: string }) {
  const notices = useThrottledWatch(giftFlowingQueueProvider(roomId))
  const seen = useMemo(
    () => notices.slice(-2).map((notice, i, { length }) => ({ ...notice, place: length - 1 - i })),
    [notices],
  )
  return (
    <div className="absolute inset-x-0 top-1/2 mt-70">
      {useExitAnimation(seen, 250).map(({ leaving, place, ...notice }) => (
        <div
          key={notice.key}
          className={`absolute inset-x-0 transition duration-250 starting:opacity-0 starting:-translate-x-60 rtl:starting:translate-x-60 ${places[place]} ${leaving ? 'opacity-0' : ''}`}
        >
          <VomoGiftFlowingWidget notice={notice} />
        </div>
      ))}
    </div>
  )
}
