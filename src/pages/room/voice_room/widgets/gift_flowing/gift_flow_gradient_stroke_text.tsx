import type { ReactNode } from 'react'

interface Props {
  children: ReactNode
  className: string
  /** Colours of the outline and of the gradient in the letters. */
  colors: readonly [outline: string, top: string, bottom: string]
  /** Width of the outline in units. */
  outline?: number
}

/** Text with a vertical gradient and an outline. */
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
