import type { ReactNode } from 'react'

/** Lucky numbers. */
export function LuckyNumOverlay(_: { roomId: string }): ReactNode {
  return null
}
