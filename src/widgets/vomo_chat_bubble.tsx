import type { ReactNode } from 'react'
import { useCheckedUrl } from './pictures/checked_image'

interface Props {
  /**
   * Address of the bubble picture that the sender has chosen. The middle of the picture is stretched to fit the
   * message.
   */
  picture?: string | null | undefined
  /** Classes for the background and padding, used if the sender has chosen no bubble picture. */
  plain?: string
  className?: string
  children: ReactNode
}

/** Speech bubble around a message. */
export function VomoChatBubble({ picture, plain = 'bg-white/10 p-10', className = '', children }: Props) {
  const url = useCheckedUrl(picture)
  return (
    <div
      data-worn={picture ? '' : undefined}
      className={`flex w-fit max-w-full flex-col justify-center overflow-clip ${picture ? 'min-h-[46px] min-w-[66px] px-16 pt-12 pb-10' : `rounded-w-12 ${plain}`} ${className}`}
      style={url ? { borderImage: `${url} 49% fill / 22px 32px` } : {}}
    >
      {children}
    </div>
  )
}
