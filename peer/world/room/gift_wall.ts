import { get, int, page, table } from '../../peer'
import { isNewcomer } from '../people/people'
import { allGifts } from './gift_shelves'

/** How many of each gift a user has received. New users have none. */
const received = table(
  (uid: number) => new Map(isNewcomer(uid) ? [] : allGifts().map(({ id }, i) => [id, (uid + 3 * i) % 7])),
)
export function addToGiftWall(uid: number, giftId: number, count: number): void {
  received(uid).set(giftId, (received(uid).get(giftId) ?? 0) + count)
}

const wall = (uid: number) =>
  allGifts().map((gift) => ({ ...gift, giftId: gift.id, giftCount: received(uid).get(gift.id) ?? 0 }))
export const worthOf = (uid: number) => wall(uid).reduce((sum, { price, giftCount }) => sum + price * giftCount, 0)

get('/api/gift/wall/list', { targetUid: int, pageNum: int }, ({ targetUid, pageNum }) => {
  const gifts = wall(targetUid)
  return {
    receive: gifts.filter(({ giftCount }) => giftCount).length,
    total: gifts.length,
    giftDTOs: page(gifts, pageNum),
  }
})
