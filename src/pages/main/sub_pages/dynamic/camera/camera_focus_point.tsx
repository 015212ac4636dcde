import type { Lens } from '../../../../../platform/lens'

export interface Focus {
  /** Parts of the picture's width and height. */
  readonly x: number
  readonly y: number
  /** Whether the light stays as it is there. */
  readonly isLocked: boolean
  readonly exposure: number
}

interface Props {
  lens: Lens
  focus: Focus
  onChange: (focus: Focus) => void
}

/** Marks where the camera looks sharply. Beside it one makes the picture lighter or darker. */
export function CameraFocusPoint({ lens, focus, onChange }: Props) {
  const { exposureCompensation: range } = lens.abilities
  const change = (exposure: number) => {
    onChange({ ...focus, exposure })
    void lens.set({ exposureCompensation: exposure }).catch(() => onChange(focus))
  }
  return (
    <div
      key={`${focus.x} ${focus.y}`}
      dir="ltr"
      className={`pointer-events-none absolute flex w-100 -translate-1/2 items-center gap-4 transition-[opacity,scale] duration-400 starting:scale-150 starting:opacity-0 ${focus.isLocked ? 'text-[#ffab40]' : 'text-white'}`}
      // Wholly inside the picture.
      style={{
        left: `clamp(50 * var(--w), ${focus.x * 100}%, 100% - 50 * var(--w))`,
        top: `clamp(50 * var(--w), ${focus.y * 100}%, 100% - 50 * var(--w))`,
      }}
    >
      <svg aria-hidden viewBox="0 0 75 75" className="w-75 shrink-0 fill-none stroke-2 stroke-current">
        <path d="M1 25V3q0-2 2-2h22M50 1h22q2 0 2 2v22M74 50v22q0 2-2 2H50M25 74H3q-2 0-2-2V50" />
        <circle cx="37.5" cy="37.5" r="12.5" />
      </svg>
      {range && range.max > range.min && (
        <span className="relative flex h-140 w-20 items-center justify-center">
          <input
            type="range"
            min={range.min}
            max={range.max}
            step={range.step || 'any'}
            value={focus.exposure}
            className="pointer-events-auto absolute w-140 -rotate-90 accent-current"
            onChange={({ target }) => change(target.valueAsNumber)}
          />
        </span>
      )}
    </div>
  )
}
