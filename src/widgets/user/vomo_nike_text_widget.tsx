import type { ReactNode } from 'react'
import { colorFromString } from '#/styles/vomo_colors'
import { charactersOf } from '#/utils/text/characters_of'

interface Props {
  /**
   * Colours from the server, separated by commas. If there is none, or one is invalid, the text keeps its usual colour.
   */
  colors: string | null | undefined
  className?: string
  children: ReactNode
}

const emoji = /(\p{Emoji_Presentation}|\p{Regional_Indicator}|\ufe0f)/u

/**
 * Gives emoji a solid text colour, so that they keep their own colours. The rest of the name is transparent and shows
 * the gradient behind it.
 */
const withEmoji = (name: string): ReactNode =>
  emoji.test(name)
    ? charactersOf(name).map((character, i) =>
        emoji.test(character) ? (
          <span key={i} className="text-white">
            {character}
          </span>
        ) : (
          character
        ),
      )
    : name

/** Nickname of a user, with a gradient in the colours of their VIP level. */
export function VomoNikeTextWidget({ colors, className = '', children }: Props) {
  const [first, ...rest] = (colors ?? '').split(',').map(colorFromString)
  const hasColors = first && !rest.includes(undefined)
  const style = hasColors && {
    backgroundImage: `linear-gradient(to right, ${[`${first} 0 0`, ...rest]})`,
    color: 'transparent',
  }
  return (
    <span dir="auto" className={`bg-clip-text ${className}`} style={style || {}}>
      {hasColors && typeof children === 'string' ? withEmoji(children) : children}
    </span>
  )
}
