import { useWatch } from '#/state/use_state_object'
import { giftBarrageListProvider } from './gift_barrage_list'

/** Has banners cross all rooms, for as long as the page of one is open. */
export function VomoGiftBarrageLayer({ roomId }: { roomId: string }) {
  useWatch(giftBarrageListProvider(roomId))
  return null
}
