import { UserGiftModel } from '#/model/gift/gift'
import { DealerInfo } from '#/model/me/dealer_info'
import { FirstPayInfo } from '#/model/me/first_pay'
import { type UsePropRequest, UserPropInfoDto } from '#/model/me/prop'
import {
  type CoinToUsdRes,
  type CoinUserPresentRes,
  ConvertProportionModel,
  UserPurseDetialRequest,
  UserPurseModel,
} from '#/model/me/purse'
import { ProductInfoModel, type RechargeModel, TransferResultModel } from '#/model/me/recharge'
import { StoreNewList, StoreResult } from '#/model/me/store'
import { anyJson, bool, text } from '#/model/record'
import {
  data,
  dataOnSuccess,
  dataOr,
  get,
  lenientList,
  listOf,
  noParameters,
  post,
  reply,
  required,
  requiredOnSuccess,
  success,
} from '#/services/api/endpoint'
import { ReplyCode } from '#/services/http/reply_code'
import { CryptUtil } from '#/utils/crypt_util'

const readReply = reply(anyJson)
/** What the server tells of a transfer. Null when it was made all the same: it must not look like a failure. */
function transfer(body: unknown): TransferResultModel | null {
  const { code, message, data } = readReply(body)
  if (code !== ReplyCode.success) throw new Error(message)
  try {
    return TransferResultModel.fromJson(data)
  } catch {
    return null
  }
}

/** Coins, diamonds and gold tickets, and what they buy. */
export const wallet = {
  getUserPurse: get('/api/revenue/purse', noParameters, data(UserPurseModel)),
  getProportion: get(
    '/api/revenue/purse/convertProportion',
    (currencyType: number) => ({ currencyType }),
    dataOnSuccess(ConvertProportionModel, null),
  ),
  getUserRevenueBill: get(
    '/api/revenue/bill',
    (currencyType: number | null, pageNum: number) => ({ currencyType, pageNum, pagePage: 20 }),
    required(UserPurseDetialRequest),
  ),
  /** Diamonds to dollars. */
  coinToUsd: post('/api/revenue/purse/currency/switch', (order: CoinToUsdRes) => order, success),

  getUserIsAgentCoinTransfer: get('/api/revenue/purse/agent/purse/isShow', noParameters, dataOr(bool, false)),
  getUserIsAnchorDiamondTransfer: get('/api/revenue/purse/anchor/purse/isShow', noParameters, dataOr(bool, false)),
  getDealer: post('/api/coin/dealer/get', (uid: number) => ({ uid }), dataOnSuccess(DealerInfo, null), 'repeatable'),
  /** Gold tickets to coins. */
  dealerToCoin: post('/api/coin/dealer/present', (order: CoinUserPresentRes) => order, transfer),
  dealerTransfer: post('/api/coin/dealer/transfer', (order: CoinUserPresentRes) => order, transfer),
  isSubordinate: get(
    '/api/coin/dealer/isSubordinate',
    (subordinateUid: number) => ({ subordinateUid }),
    requiredOnSuccess(bool, false),
  ),

  queryRechargeByChannel: post(
    '/api/recharge/package/queryByChannel?channel=google&merchant=google',
    noParameters,
    requiredOnSuccess(lenientList(ProductInfoModel), []),
    'repeatable',
  ),
  /** Gives the order that a purchase in the phone's store refers to. Without one, nothing may be bought there. */
  createRechargeGoogle: post(
    '/api/recharge/record/google/creation',
    async (order: RechargeModel) => ({ rechargeReqJson: await CryptUtil.encryptJson(order) }),
    dataOr(text, ''),
  ),
  getFirstGiftBag: post('/api/recharge/package/giftBag', noParameters, listOf(FirstPayInfo), 'repeatable'),

  storeGetOnSalePropList: post(
    '/api/shop/prop/getOnSalePropList',
    (pageNum: number, type: number) => ({ pageSize: 20, pageNum, type }),
    data(StoreResult),
    'repeatable',
  ),
  storeGetNewProductFlag: post('/api/shop/prop/getNewProductFlag', () => ({}), data(StoreNewList), 'repeatable'),
  /** For the user, or as a present. */
  purchaseOnSaleProp: post(
    '/api/shop/prop/purchaseOnSaleProp',
    (type: number, id: number, day: number, targetUserId?: number) => ({
      targetUserId,
      type,
      id,
      currencyType: 1,
      day,
    }),
    success,
  ),

  getUserGiftList: get('/api/backpack/list', noParameters, data(lenientList(UserGiftModel))),
  getUserPropList: get(
    '/api/backpack/prop/list',
    (type: number, targetUid: number | null = null) => ({ type, pageNum: 1, targetUid }),
    data(lenientList(UserPropInfoDto)),
  ),
  useProp: post('/api/backpack/use/goods', (request: UsePropRequest) => request, success),
  sendProp: post('/api/backpack/send/goods', (targetUid: number, id: number) => ({ targetUid, id }), success),
  /** Whether gifts may go to oneself. */
  getUserCanSendSelf: post('/api/system/config/sendByOneself', () => ({}), dataOnSuccess(bool, true), 'repeatable'),
}
