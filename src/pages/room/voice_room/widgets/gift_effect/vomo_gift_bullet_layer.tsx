import type { ReactNode } from 'react'

/** Gifts that fly over the room. */
export function VomoGiftBulletLayer(_: { roomId: string }): ReactNode {
  return null
}
