import { overlay } from '#/overlay/overlay'
import { lazyPage } from '#/router/lazy_page'

const VomoRoomRankPage = lazyPage(async () => (await import('./room_rank_sheet')).VomoRoomRankPage)

/** Opens the rankings of a room. Index 0 shows the users who gave the most, 1 those who received the most. */
export const showRoomRank = (roomId: string, initialIndex: number) =>
  void overlay.show(<VomoRoomRankPage roomId={roomId} initialIndex={initialIndex} />, {
    alignment: 'bottom',
  })
