interface Props {
  value: boolean
  /** Gets the opposite of `value`, which is the owner's to keep. */
  onChanged: (value: boolean) => void
  /** What a screen reader calls it. */
  label: string
  /** The colours of the ground, and of the thumb as that of text. */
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
