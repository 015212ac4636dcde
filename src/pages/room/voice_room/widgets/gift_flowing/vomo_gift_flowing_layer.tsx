import type { ReactNode } from 'react'

/** Who gives what to whom. */
export function VomoGiftFlowingLayer(_: { roomId: string }): ReactNode {
  return null
}
