/** The rocket among the pendants of the room. */
export function RocketGameBannerItem(_: { roomId: string }) {
  return null
}
