import type { ReactNode } from 'react'

/** What is wrong with the voice. */
export function AgoraChannelLifecycleTipLayer(_: { roomId: string }): ReactNode {
  return null
}
