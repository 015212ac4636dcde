import type { ReactNode } from 'react'

/** Leads to the ranks of the room. */
export function VomoVoiceRoomRankEntry(_: { roomId: string }): ReactNode {
  return null
}
