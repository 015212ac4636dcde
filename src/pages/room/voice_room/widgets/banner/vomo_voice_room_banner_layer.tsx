import type { ReactNode } from 'react'

/** Banners and pendants at the side. */
export function VomoVoiceRoomBannerLayer(_: { roomId: string }): ReactNode {
  return null
}
