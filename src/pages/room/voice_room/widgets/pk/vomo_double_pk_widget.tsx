import type { ReactNode } from 'react'

/** A PK between two. */
export function VomoDoublePKWidget(_: { roomId: string }): ReactNode {
  return null
}
