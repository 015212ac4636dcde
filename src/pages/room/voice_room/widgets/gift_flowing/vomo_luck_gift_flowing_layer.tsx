import type { ReactNode } from 'react'

/** The same of lucky gifts. */
export function VomoLuckGiftFlowingLayer(_: { roomId: string }): ReactNode {
  return null
}
