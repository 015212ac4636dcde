import { useWatch } from '#/state/use_state_object'
import { giftBarrageListProvider } from './gift_barrage_list'

/** Listens for banners about all rooms while the room page is open. Renders nothing itself. */
export function VomoGiftBarrageLayer({ roomId }: { roomId: string }) {
  useWatch(giftBarrageListProvider(roomId))
  return null
}
