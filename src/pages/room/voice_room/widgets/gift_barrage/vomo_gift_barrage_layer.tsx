import type { ReactNode } from 'react'

/** Banners across all rooms. */
export function VomoGiftBarrageLayer(_: { roomId: string }): ReactNode {
  return null
}
