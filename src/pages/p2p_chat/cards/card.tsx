import type { ReactNode } from 'react'
import type { ImMessage } from '../../../services/im/im_sdk'

export interface CardProps<P> {
  /** Anybody can write a card: its links and ids are outside input, and what it tells of payments proves nothing. */
  payload: P
  message: ImMessage
}

interface ThingProps {
  /** 56 units large. */
  picture: ReactNode
  children: ReactNode
  hint: string
  onTap?: () => void
}

/** A picture with some words beside it, and a hint under a thin line. */
export function ThingCard({ picture, children, hint, onTap }: ThingProps) {
  const Box = onTap ? 'button' : 'div'
  return (
    <Box
      className="flex h-115 w-274 max-w-full flex-col rounded-w-12 bg-white px-12 text-start text-black sp-14"
      onClick={onTap}
    >
      <span className="flex w-full min-h-0 grow items-center gap-12">
        {picture}
        <span className="flex min-w-0 grow flex-col gap-4 font-bold">{children}</span>
      </span>
      <span className="w-full truncate border-black/10 border-t py-8 text-center text-black/40 sp-12">{hint}</span>
    </Box>
  )
}
