/*
 * Shows the seconds left as a label, and restarts a short animation on it each second near the
 * end.
 */
import { formatDurationFromSeconds } from '#/extension/ex_int'
import type { AssetImage } from '#/gen/assets'
import { isMotionReduced } from '#/utils/motion'
import { AssetGenImage } from '#/widgets/asset_gen_image'
import { useSecondsLeft } from '#/widgets/use_countdown'

/** Number of seconds before the end from which the countdown pulses every second. */
const FINAL_STAGE = 30

/**
 * React also calls a ref with null on unmount, hence `label?.`. `void` keeps the animation from
 * being returned as a ref cleanup.
 */
const pulse = (label: HTMLElement | null) =>
  void (isMotionReduced() || label?.animate({ scale: [1.5, 1, 0.96, 1, 1], offset: [0, 0.18, 0.38, 0.64, 1] }, 1000))

interface Props {
  deadline: number
  className: string
  background?: AssetImage
}

/** The time until a PK ends. */
export function VomoPKCountDownWidget({ deadline, className, background }: Props) {
  const seconds = useSecondsLeft(deadline)
  // From 30 down, the key changes with each second, which remounts the span and so runs `pulse`
  // again. Above that the key stays empty. At 0 only "PK" remains.
  return (
    <div role="timer" className={`relative isolate flex shrink-0 items-center justify-center text-white ${className}`}>
      {background && <AssetGenImage src={background} className="absolute inset-0 -z-1 size-full" />}
      <span key={seconds <= FINAL_STAGE ? seconds : ''} ref={seconds <= FINAL_STAGE ? pulse : undefined}>
        PK {seconds > 0 && formatDurationFromSeconds(seconds)}
      </span>
    </div>
  )
}
