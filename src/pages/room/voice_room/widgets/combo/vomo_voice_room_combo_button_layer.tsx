import type { ReactNode } from 'react'

/** Sends the last gift again. */
export function VomoVoiceRoomComboButtonLayer(_: { roomId: string }): ReactNode {
  return null
}
