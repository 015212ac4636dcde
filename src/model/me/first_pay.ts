import { RewardPackResourceVORewardPackResourceModel } from '#/model/home/gift_package'
import { anyJson, bool, int, list, opt, record, text } from '#/model/record'

export class FirstPayGiftInfo extends record('FirstPayGiftInfo', {
  id: int,
  name: opt(text),
  remark: opt(text),
  resourceVOList: opt(list(RewardPackResourceVORewardPackResourceModel)),
}) {}

/** An offer for the first recharge, with a reward. Prices are in cents. */
export class FirstPayInfo extends record('FirstPayInfo', {
  id: text,
  name: opt(text),
  channel: opt(text),
  currency: opt(text),
  currencyAmount: opt(int),
  coinAmount: opt(int),
  sortNo: opt(int),
  dollarAmount: opt(int),
  originalPrice: opt(int),
  remark: opt(text),
  isBuy: opt(bool),
  rewardPack: opt(FirstPayGiftInfo),
  resourceVOList: anyJson,
}) {}
