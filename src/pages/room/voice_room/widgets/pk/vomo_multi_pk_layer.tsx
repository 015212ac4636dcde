import type { ReactNode } from 'react'

/** A PK among many. */
export function VomoMultiPKLayer(_: { roomId: string }): ReactNode {
  return null
}
