import type { ReactNode } from 'react'

/** Asks the user to bind a phone number. */
export function RoomBindPhoneTips(_: { roomId: string }): ReactNode {
  return null
}
