import type { ReactNode } from 'react'

/** Who comes. */
export function VomoVoiceRoomEnterLayer(_: { roomId: string }): ReactNode {
  return null
}
