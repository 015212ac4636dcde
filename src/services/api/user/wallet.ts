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
/**
 * Reads the response to a transfer of gold tickets. Returns null if the transfer was made, but its details can't be
 * read: an error would look as if it had failed.
 */
function transfer(body: unknown): TransferResultModel | null {
  const { code, message, data } = readReply(body)
  if (code !== ReplyCode.success) throw new Error(message)
  try {
    return TransferResultModel.fromJson(data)
  } catch {
    return null
  }
}

/** Endpoints for coins, diamonds and gold tickets, and for the things that users buy with them. */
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
  /** Exchanges diamonds for dollars. */
  coinToUsd: post('/api/revenue/purse/currency/switch', (order: CoinToUsdRes) => order, success),

  getUserIsAgentCoinTransfer: get('/api/revenue/purse/agent/purse/isShow', noParameters, dataOr(bool, false)),
  getUserIsAnchorDiamondTransfer: get('/api/revenue/purse/anchor/purse/isShow', noParameters, dataOr(bool, false)),
  getDealer: post('/api/coin/dealer/get', (uid: number) => ({ uid }), dataOnSuccess(DealerInfo, null), 'repeatable'),
  /** Exchanges gold tickets for coins, which another user receives. */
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
  /**
   * Creates an order and returns its id, which the purchase in the phone's store refers to. If it is empty, the
   * purchase must not be made.
   */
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
  /** Buys an item for the signed-in user, or as a present for `targetUserId`. */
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
  /** Returns whether users may send gifts to themselves. */
  getUserCanSendSelf: post('/api/system/config/sendByOneself', () => ({}), dataOnSuccess(bool, true), 'repeatable'),
}
