import { overlay } from '#/overlay/overlay'
import { lazyPage } from '#/router/lazy_page'

const VomoRoomRankPage = lazyPage(async () => (await import('./room_rank_sheet')).VomoRoomRankPage)

/** Shows who has given most in a room, or with index 1 who got most. */
export const showRoomRank = (roomId: string, initialIndex: number) =>
  void overlay.show(<VomoRoomRankPage roomId={roomId} initialIndex={initialIndex} />, {
    alignment: 'bottom',
  })
