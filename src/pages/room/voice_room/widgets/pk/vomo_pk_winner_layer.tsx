import type { ReactNode } from 'react'

/** The winner of a PK. */
export function VomoPKWinnerLayer(_: { roomId: string }): ReactNode {
  return null
}
