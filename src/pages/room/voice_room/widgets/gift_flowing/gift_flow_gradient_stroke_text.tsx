import type { ReactNode } from 'react'

interface Props {
  children: ReactNode
  className: string
  /** Around the letters, then from their top to their bottom. */
  colors: readonly [outline: string, top: string, bottom: string]
  /** How wide it is, in units. */
  outline?: number
}

/** Letters in two colours, with an outline. */
export const GiftFlowGradientStrokeText = ({ children, className, colors, outline = 1 }: Props) => {
  const [edge, top, bottom] = colors
  return (
    <span dir="ltr" className={`relative inline-block font-bold italic leading-none ${className}`}>
      <span style={{ color: edge, WebkitTextStroke: `calc(${2 * outline} * var(--w)) ${edge}` }}>{children}</span>
      <span
        aria-hidden
        className="absolute -inset-x-4 inset-y-0 bg-clip-text px-4 text-transparent"
        style={{ backgroundImage: `linear-gradient(${top} 30%, ${bottom})` }}
      >
        {children}
      </span>
    </span>
  )
}
