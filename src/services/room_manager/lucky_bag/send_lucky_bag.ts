import { DigitalCurrency } from '#/model/common/digital_currency'
import { RoomApi } from '#/services/api/room_api'
import { pay } from '#/services/payment/pay'
import { isMe } from '#/services/state_manager/authentication_state'
import { luckyBagListProvider } from './lucky_bag_list'

/** Sends a lucky bag into a room. Returns whether that was done. */
export async function sendLuckyBag(bag: Parameters<typeof RoomApi.luckyBagSend>[0]): Promise<boolean> {
  const { roomId, type, gold } = bag
  /** Ids of the user's bags in the room, including those that have ended since the first look. */
  const own = new Set<string>()
  const isSent = await pay({
    order: ['lucky_bag', roomId, type, gold],
    send: () => RoomApi.luckyBagSend(bag),
    currency: DigitalCurrency.coins,
    amount: gold,
    effect: async () => {
      for (const { uid, id } of await RoomApi.luckyBagList(roomId)) if (isMe(uid)) own.add(id)
      return `${own.size}`
    },
  })
  if (isSent) luckyBagListProvider(roomId).refresh()
  return isSent
}
