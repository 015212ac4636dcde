import { GiftModel, GiftRequest, TabGiftModel, TabGiftWrapper } from '#/model/gift/gift'
import { CharmInfo, type SendRoomGiftRequest } from '#/model/gift/room_gift'
import { anyJson, bool } from '#/model/record'
import {
  data,
  dataOnSuccess,
  get,
  listOf,
  noParameters,
  post,
  reply,
  reportFailures,
  success,
} from '#/services/api/endpoint'
import { tr } from '#/utils/translate'
import { ofRoom, toUser } from './parameters'

const tabs = get('/api/gift/info/tabGiftList', noParameters, data(TabGiftWrapper))
const backpack = get('/api/gift/info/getBackpack', noParameters, data(GiftRequest))

export const gifts = {
  /**
   * Sends a gift. Check the code of the response: without enough coins, this doesn't reject. After a success, the data
   * is the id of the combo, which must be sent with the next gifts of the same combo.
   */
  sendGift: post('/api/gift/send', (request: SendRoomGiftRequest) => request, reply(anyJson)),
  /** Returns the tabs with gifts to buy, followed by a tab with the gifts in the user's backpack. */
  tabGiftList: async (): Promise<readonly TabGiftModel[]> => {
    const [shop, own] = await Promise.all([tabs(), backpack()])
    const list = shop?.tabGiftInfos ?? []
    return own ? [...list, TabGiftModel.backpack(tr('Backpack'), own.giftInfoDTOS ?? [])] : list
  },
  getLuckyGiftList: get('/api/gift/info/lucky/list', noParameters, listOf(GiftModel)),

  // Charm: the value of the gifts that a user on a seat has received

  isCharmEnable: get('/api/room/mic/charm/isEnable', ofRoom, dataOnSuccess(bool, false)),
  updateCharmStatus: reportFailures(
    null,
    get(
      '/api/room/mic/charm/updateStatus',
      (roomId: string, enable: boolean) => ({ roomId, enable }),
      dataOnSuccess(bool, null),
    ),
    'http_request',
  ),
  charmRank: get('/api/room/mic/charm/rank', toUser, dataOnSuccess(CharmInfo, null)),
  /** Sets in which currency the room counts charm, the value of the gifts that a user on a seat has received. */
  charmSwitch: reportFailures(
    false,
    post(
      '/api/room/mic/charm/switch',
      (digitalCurrency: number, roomId: string) => ({ roomId, digitalCurrency }),
      success,
      'repeatable',
    ),
  ),
}
