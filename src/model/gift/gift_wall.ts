import { int, list, opt, plainRecord, record, text } from '#/model/record'

export class GiftDTO extends record('GiftDTO', {
  name: text,
  icon: text,
  giftId: int,
  giftCount: int,
  price: int,
}) {}

export class GiftWallResp extends plainRecord('GiftWallResp', {
  receive: opt(int),
  total: opt(int),
  giftDTOs: opt(list(GiftDTO)),
}) {}
