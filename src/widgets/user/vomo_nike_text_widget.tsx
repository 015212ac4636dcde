import type { ReactNode } from 'react'
import { colorFromString } from '#/styles/vomo_colors'

interface Props {
  /** Parted by commas, as servers write them. Without any, or with a wrong one, the text has its usual colour. */
  colors: string | null | undefined
  className?: string
  children: ReactNode
}

/** A nickname, in the colours that its owner has earned. */
export function VomoNikeTextWidget({ colors, className = '', children }: Props) {
  const [first, ...rest] = (colors ?? '').split(',').map(colorFromString)
  const hasColors = first && !rest.includes(undefined)
  const style = hasColors && {
    backgroundImage: `linear-gradient(to right, ${[`${first} 0 0`, ...rest]})`,
    color: 'transparent',
  }
  return (
    <span dir="auto" className={`bg-clip-text ${className}`} style={style || {}}>
      {children}
    </span>
  )
}
