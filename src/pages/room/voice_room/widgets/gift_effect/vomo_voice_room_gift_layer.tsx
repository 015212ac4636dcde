import type { ReactNode } from 'react'

/** Gifts over the whole screen. */
export function VomoVoiceRoomGiftLayer(_: { roomId: string }): ReactNode {
  return null
}
