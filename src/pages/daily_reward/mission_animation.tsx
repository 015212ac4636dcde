import { type PointerEvent, useEffect, useRef, useState } from 'react'
import type { MissionModel } from '#/model/me/daily_reward'
import { isInRoomProvider } from '#/services/room_manager/is_in_room'
import { useListen } from '#/state/use_state_object'
import { useIsVisible } from '#/state/visibility'
import { tr } from '#/utils/translate'
import { NetworkImageWidget } from '#/widgets/network_image'
import { oneFinger } from '#/widgets/one_finger'

/** Duration of the slide animation, and how long the notice stays, in milliseconds. */
const [SLIDE, STAY] = [666, 5000]
/** Minimum speed of the upward swipe that closes the notice, in pixels per second. */
const SWIPE = 50

interface Props {
  mission: MissionModel
  /** Closes the notice. True means that the user has tapped "Claim": the page with all missions opens then. */
  close: (isWanted?: boolean) => void
}

/**
 * A notice at the top of the screen that the user has completed a mission. It closes after 5 seconds, or when the user
 * enters a room.
 */
export function MissionAnimation({ mission: { icon, missionName, rate, taskVal }, close }: Props) {
  const [isLeaving, leave] = useState(false)
  const isInSight = useIsVisible()
  useEffect(() => {
    if (!isInSight) return
    const timer = isLeaving ? setTimeout(close, SLIDE) : setTimeout(leave, SLIDE + STAY, true)
    return () => clearTimeout(timer)
  }, [isLeaving, isInSight, close])
  useListen(isInRoomProvider(), (isInRoom) => isInRoom && close())

  const start = useRef<PointerEvent | null>(null)
  const down = (event: PointerEvent) => {
    start.current = event
  }
  const up = ({ clientY, timeStamp }: PointerEvent) => {
    const { current: first } = start
    if (first && (1000 * (first.clientY - clientY)) / (timeStamp - first.timeStamp) > SWIPE) leave(true)
  }

  return (
    <div className="pt-safe">
      <div
        className={`mt-8 flex h-78 w-343 touch-none items-center gap-12 rounded-w-16 bg-white px-16 text-black shadow-[0_4px_16px_#0000001a] transition-[translate] duration-666 ease-linear starting:-translate-y-[200%] ${isLeaving ? '-translate-y-[200%]' : ''}`}
        {...oneFinger(down, () => {}, up)}
      >
        <NetworkImageWidget src={icon} size={40} fit="contain" />
        <div className="min-w-0 grow">
          <p className="truncate font-semibold sp-12">
            <bdi>{missionName}</bdi> <bdi>{`(${rate}/${taskVal})`}</bdi>
          </p>
          <p className="mt-4 text-black/60 sp-11">{tr('Task completed')}</p>
        </div>
        <button
          className="reach h-28 w-68 shrink-0 rounded-full bg-linear-to-r from-[#12a454] to-[#4fcf72] font-semibold text-white sp-14"
          onClick={() => close(true)}
        >
          {tr('Claim')}
        </button>
      </div>
    </div>
  )
}
