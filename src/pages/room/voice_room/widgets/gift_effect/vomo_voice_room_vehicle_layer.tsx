import type { ReactNode } from 'react'

/** The vehicles of those who come. */
export function VomoVoiceRoomVehicleLayer(_: { roomId: string }): ReactNode {
  return null
}
