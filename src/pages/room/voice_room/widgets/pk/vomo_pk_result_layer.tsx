import type { ReactNode } from 'react'

/** The result of a PK. */
export function VomoPKResultLayer(_: { roomId: string }): ReactNode {
  return null
}
