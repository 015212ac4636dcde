import { useState } from 'react'
import { digitsIn } from '#/utils/text/digits_in'
import { tr } from '#/utils/translate'
import { VomoIconButton } from '#/widgets/buttons/vomo_icon_button'

interface Props {
  hint?: string
  /** Highest number of digits. If it is given, the field accepts only digits. */
  digits?: number
  /** Classes for height, background and text colour. */
  className?: string
  onChanged?: (text: string) => void
  onSubmitted?: (text: string) => void
}

export function SearchBarWidget({
  hint = tr('Search User ID'),
  digits,
  className = 'h-44 bg-white/10 text-white',
  onChanged,
  onSubmitted,
}: Props) {
  const [text, setText] = useState('')
  const change = (typed: string) => {
    const next = digits ? digitsIn(typed, digits) : typed
    if (next === text) return
    setText(next)
    onChanged?.(next)
  }
  return (
    <form
      role="search"
      className={`mx-16 flex shrink-0 items-center gap-8 rounded-w-28 px-12 sp-14 ${className}`}
      onSubmit={(event) => {
        event.preventDefault()
        onSubmitted?.(text)
      }}
    >
      <input
        value={text}
        dir={text ? 'auto' : undefined} // the placeholder follows the direction of the page
        inputMode={digits ? 'numeric' : 'search'}
        enterKeyHint="search"
        aria-label={hint}
        placeholder={hint}
        className="h-full min-w-0 grow placeholder:text-current/50"
        onChange={({ target }) => change(target.value)}
      />
      <VomoIconButton
        type="submit"
        icon="assets/images/invite_details_search.webp"
        label={tr('Search')}
        className="size-20 opacity-50"
        isTinted
        matchTextDirection
      />
    </form>
  )
}
