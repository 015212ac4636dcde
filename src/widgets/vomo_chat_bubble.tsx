import type { ReactNode } from 'react'

interface Props {
  /** The picture that the sender wears. Its middle is stretched. */
  picture?: string | null | undefined
  className?: string
  children: ReactNode
}

/** The frame of a message. */
export const VomoChatBubble = ({ picture, className = '', children }: Props) => (
  <div
    className={`w-fit max-w-full p-10 ${picture ? 'min-h-[46px] min-w-[66px]' : 'rounded-w-12 bg-white/10'} ${className}`}
    style={picture ? { borderImage: `url(${JSON.stringify(picture)}) 49% fill / 22px 32px` } : {}}
  >
    {children}
  </div>
)
