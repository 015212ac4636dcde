import { int, list, opt, record, text } from '../record'

export class GiftDTO extends record('GiftDTO', {
  name: text,
  icon: text,
  giftId: int,
  giftCount: int,
  price: int,
}) {}

export class GiftWallResp extends record(
  'GiftWallResp',
  {
    receive: opt(int),
    total: opt(int),
    giftDTOs: opt(list(GiftDTO)),
  },
  { byIdentity: true },
) {}
