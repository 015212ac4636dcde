import { type ComponentProps, Fragment } from 'react'

interface Props extends Omit<ComponentProps<'textarea'>, 'onChange' | 'onKeyDown'> {
  value: string
  onChanged: (text: string) => void
  /** A part of the text that is shown in another colour, wherever it stands. */
  pattern?: string | undefined
  patternClassName?: string
  /** Takes the Enter key, which then makes a new line only with Shift. */
  onEnter?: (() => void) | undefined
}

/** A field that grows with its text and sets off a part of it. */
export const RichTextInput = ({
  value,
  onChanged,
  pattern,
  patternClassName = 'text-main-primary',
  className = '',
  onEnter,
  ...rest
}: Props) => (
  <div className={`overflow-y-auto ${className}`}>
    <div className="relative">
      {/* What one sees. The field over it has the same text without any colour. */}
      <p aria-hidden dir="auto" className="min-h-lh whitespace-pre-wrap wrap-anywhere">
        {(pattern ? value.split(pattern) : [value]).map((part, i) => (
          <Fragment key={i}>
            {i > 0 && <span className={`[unicode-bidi:plaintext] ${patternClassName}`}>{pattern}</span>}
            {part}
          </Fragment>
        ))}
        {value.endsWith('\n') && ' '}
      </p>
      <textarea
        {...rest}
        dir="auto"
        value={value}
        className="absolute inset-0 size-full resize-none overflow-hidden wrap-anywhere bg-transparent text-transparent"
        onChange={(event) => onChanged(event.target.value)}
        onKeyDown={(event) => {
          if (!onEnter || event.key !== 'Enter' || event.shiftKey || event.nativeEvent.isComposing) return
          event.preventDefault()
          onEnter()
        }}
      />
    </div>
  </div>
)
