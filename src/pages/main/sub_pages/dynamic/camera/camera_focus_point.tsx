import type { Lens } from '#/platform/media/lens'
import { tr } from '#/utils/translate'
import type { useFocusPoint } from './use_focus_point'

interface Props {
  lens: Lens
  focus: ReturnType<typeof useFocusPoint>
}

/**
 * Marks the point that the user has focused on. Beside it are a slider for the brightness and a button that locks the
 * exposure, if the camera supports them.
 */
export function CameraFocusPoint({ lens, focus }: Props) {
  const { focusPoint: point, isDimmed, canLock, switchExposureMode, updateExposureOffset } = focus
  if (!point) return null
  const { exposureCompensation: range } = lens.abilities
  const within = (part: number, room: number) => `clamp(${room} * var(--w), ${part * 100}%, 100% - ${room} * var(--w))`
  return (
    <div
      key={`${point.x} ${point.y}`}
      dir="ltr"
      className={`pointer-events-none absolute flex w-104 -translate-1/2 items-center gap-4 transition-[opacity,scale] duration-400 starting:scale-150 starting:opacity-0 ${isDimmed ? 'opacity-50' : ''} ${point.isLocked ? 'text-[#ffab40]' : 'text-white'}`}
      style={{ left: within(point.x, 52), top: within(point.y, 100) }}
    >
      <svg aria-hidden viewBox="0 0 75 75" className="w-75 shrink-0 fill-none stroke-2 stroke-current">
        <path d="M1 25V3q0-2 2-2h22M50 1h22q2 0 2 2v22M74 50v22q0 2-2 2H50M25 74H3q-2 0-2-2V50" />
        <circle cx="37.5" cy="37.5" r="12.5" />
      </svg>
      <span className="flex w-24 flex-col items-center gap-8">
        {canLock && (
          <button
            aria-label={tr('Lock')}
            aria-pressed={point.isLocked}
            className="reach pointer-events-auto size-20"
            onClick={switchExposureMode}
          >
            <svg aria-hidden viewBox="0 0 20 20" className="size-full fill-current">
              <rect x="3" y="9" width="14" height="9" rx="2" />
              <path
                d={`M6 9V6a4 4 0 0 1 8 0v${point.isLocked ? 3 : 0}`}
                className="fill-none stroke-2 stroke-current"
              />
            </svg>
          </button>
        )}
        {range && range.max > range.min && (
          <span className="flex h-140 items-center justify-center">
            <input
              type="range"
              min={range.min}
              max={range.max}
              step={range.step || 'any'}
              value={point.exposureOffset}
              className="pointer-events-auto w-140 -rotate-90 accent-current"
              onChange={({ target }) => updateExposureOffset(target.valueAsNumber)}
            />
          </span>
        )}
      </span>
    </div>
  )
}
