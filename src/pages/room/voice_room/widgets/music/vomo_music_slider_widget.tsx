import type { CSSProperties } from 'react'

interface Props {
  /** Name of the slider for screen readers. */
  label: string
  value: number
  max: number
  onChanged: (value: number) => void
}

/** A slider for a volume from 0 to `max`. `onChanged` is called continuously while it moves. */
export const VomoMusicSliderWidget = ({ label, value, max, onChanged }: Props) => (
  <input
    type="range"
    aria-label={label}
    max={max}
    step="any"
    value={value}
    className="h-32 min-w-0 grow appearance-none bg-linear-to-r from-(percentage:--at) from-white/80 to-(percentage:--at) to-white/20 bg-clip-content py-14 rtl:bg-linear-to-l [&::-webkit-slider-thumb]:size-10 [&::-webkit-slider-thumb]:appearance-none [&::-webkit-slider-thumb]:rounded-full [&::-webkit-slider-thumb]:bg-white"
    style={{ '--at': `${(100 * value) / max}%` } as CSSProperties}
    onChange={({ target }) => onChanged(target.valueAsNumber)}
  />
)
