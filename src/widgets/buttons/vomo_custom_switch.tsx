interface Props {
  value: boolean
  /** Called with the new value. The parent must pass it back as `value`. */
  onChanged: (value: boolean) => void
  /** Name for screen readers. */
  label: string
  /** Classes for the colours: the background colour is that of the track, the text colour that of the knob. */
  className?: string
}

export const VomoCustomSwitch = ({
  value,
  onChanged,
  label,
  className = 'bg-white/30 text-white aria-checked:bg-main-primary',
}: Props) => (
  <button
    role="switch"
    aria-checked={value}
    aria-label={label}
    dir="ltr"
    className={`h-30 w-50 shrink-0 rounded-full p-4 transition-colors duration-150 ${className}`}
    onClick={() => onChanged(!value)}
  >
    <i
      className={`block size-22 rounded-full bg-current transition-[translate] duration-150 ${value ? 'translate-x-20' : ''}`}
    />
  </button>
)
