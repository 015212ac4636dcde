import type { CSSProperties } from 'react'

interface Props {
  /** What a screen reader calls it. */
  label: string
  value: number
  max: number
  onChanged: (value: number) => void
}

const thumb =
  '[&::-webkit-slider-thumb]:size-10 [&::-webkit-slider-thumb]:appearance-none [&::-webkit-slider-thumb]:rounded-full [&::-webkit-slider-thumb]:bg-white [&::-webkit-slider-thumb]:shadow active:[&::-webkit-slider-thumb]:shadow-lg'
const track =
  '[&::-webkit-slider-runnable-track]:flex [&::-webkit-slider-runnable-track]:h-4 [&::-webkit-slider-runnable-track]:items-center [&::-webkit-slider-runnable-track]:rounded-full [&::-webkit-slider-runnable-track]:bg-linear-to-r rtl:[&::-webkit-slider-runnable-track]:bg-linear-to-l [&::-webkit-slider-runnable-track]:from-(--at) [&::-webkit-slider-runnable-track]:from-white/80 [&::-webkit-slider-runnable-track]:to-(--at) [&::-webkit-slider-runnable-track]:to-white/20'

/** A volume from 0 on. It is heard of at each movement. */
export const VomoMusicSliderWidget = ({ label, value, max, onChanged }: Props) => (
  <input
    type="range"
    aria-label={label}
    max={max}
    step="any"
    value={value}
    className={`h-32 min-w-0 grow appearance-none bg-transparent ${track} ${thumb}`}
    style={{ '--at': `${(100 * value) / max}%` } as CSSProperties}
    onChange={({ target }) => onChanged(target.valueAsNumber)}
  />
)
