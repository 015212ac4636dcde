import type { ReactNode } from 'react'

interface Props {
  /** Size, corners and ground. */
  className: string
  /** The width and the ground of the line, which lies on the edge: `p-1 -inset-[0.5px] bg-linear-to-r from-gold to-white`. */
  line: string
  children?: ReactNode
}

/** A box whose edge is a gradient. */
export const VomoGradientBorderBox = ({ className, line, children }: Props) => (
  <div className={`relative ${className}`}>
    {children}
    <i
      className={`pointer-events-none absolute rounded-[inherit] [mask:linear-gradient(#000_0_0)_content-box_exclude,linear-gradient(#000_0_0)] ${line}`}
    />
  </div>
)
