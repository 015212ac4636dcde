import { type ComponentProps, Fragment } from 'react'

interface Props extends Omit<ComponentProps<'textarea'>, 'onChange' | 'onKeyDown'> {
  value: string
  onChanged: (text: string) => void
  /** Text that is highlighted wherever it occurs in the field, such as the name of a mentioned user. */
  pattern?: string | undefined
  patternClassName?: string
  /** Called when the user presses Enter without Shift. If `onEnter` is missing, Enter starts a new line. */
  onEnter?: (() => void) | undefined
}

/** Text field that grows with its text and highlights each occurrence of `pattern`. */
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
      {/* The visible text. The text field above it has the same text, but is transparent. */}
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
