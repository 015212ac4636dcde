import type { ReactNode } from 'react'

/** Wins of lucky gifts. */
export function LuckyGiftOverlay(_: { roomId: string }): ReactNode {
  return null
}
