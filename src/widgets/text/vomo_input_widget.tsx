import type { ComponentProps } from 'react'

interface Props extends Omit<ComponentProps<'textarea'>, 'onChange'> {
  value: string
  onChanged: (text: string) => void
}

/** Text field for several lines, which grows with its text. It accepts 200 characters, unless `maxLength` is given. */
export const VomoInputWidget = ({ onChanged, className = '', ...rest }: Props) => (
  <textarea
    autoCorrect="off"
    rows={4}
    maxLength={200}
    {...rest}
    className={`field-sizing-content block min-h-[4lh] w-full resize-none font-medium ${className}`}
    onChange={(event) => onChanged(event.target.value)}
  />
)
