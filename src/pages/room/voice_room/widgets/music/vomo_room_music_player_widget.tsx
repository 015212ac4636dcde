import type { ReactNode } from 'react'

/** The music player. */
export function VomoRoomMusicPlayerWidget(_: { roomId: string }): ReactNode {
  return null
}
