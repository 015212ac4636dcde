import type { ReactNode } from 'react'

/** The description of the room, shortly after the user has come. */
export function VomoRoomAnnouncementLayer(_: { roomId: string }): ReactNode {
  return null
}
