import type { ReactNode } from 'react'

interface Props {
  /** Classes for size, corners and background. */
  className: string
  /**
   * Classes for position, width (as padding) and colours of the border: `p-1 -inset-[0.5px] bg-linear-to-r from-gold
   * to-white`.
   */
  line: string
  children?: ReactNode
}

/** Box with a gradient as its border. */
export const VomoGradientBorderBox = ({ className, line, children }: Props) => (
  <div className={`relative ${className}`}>
    {children}
    <i
      className={`pointer-events-none absolute rounded-[inherit] [mask:linear-gradient(#000_0_0)_content-box_exclude,linear-gradient(#000_0_0)] ${line}`}
    />
  </div>
)
