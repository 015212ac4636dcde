import type { ReactNode } from 'react'

/** Gifts to everybody in the room. */
export function VomoAllRoomGiftEffectLayer(_: { roomId: string }): ReactNode {
  return null
}
