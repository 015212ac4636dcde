import type { ReactNode } from 'react'

/** The start of the rocket. */
export function VomoRocketGameLayer(_: { roomId: string }): ReactNode {
  return null
}
