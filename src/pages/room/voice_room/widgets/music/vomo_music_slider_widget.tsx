import type { CSSProperties } from 'react'

interface Props {
  /** What a screen reader calls it. */
  label: string
  value: number
  max: number
  onChanged: (value: number) => void
}

/** A volume from 0 on. It is heard of at each movement. */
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
