import { VersionModel } from '#/model/common/client_init'
import { UploadParam } from '#/model/common/upload_param'
import { CountryInfo } from '#/model/country/country_info'
import { RankAllResponse, RankResponse, RoomRankRes } from '#/model/home/rank'
import { StrategyPushConfigModel, StrategyPushDataModel, type StrategyPushTimesCount } from '#/model/home/strategy_push'
import type { GetSMSCodeRequest, VerifyCodeRequest } from '#/model/login/login'
import {
  AristocracyGiftInfoModel,
  AristocracyModel,
  AristocracyPlaqueModel,
  AristocracyRecordModel,
} from '#/model/me/aristocracy'
import { InviteDetailModel, InviteModel, InviteUserModel } from '#/model/me/invite'
import { bool } from '#/model/record'
import { FaceListModel } from '#/model/room/face'
import { publicParamProvider } from '#/services/state_manager/phone/runtime_info'
import { client } from './common/client'
import {
  data,
  dataOnSuccess,
  dataOr,
  endpointGroup,
  get,
  lenientList,
  listOf,
  noParameters,
  noResult,
  post,
  required,
  requiredOnSuccess,
  success,
  withFallback,
} from './endpoint'
import { ofRoom } from './room/parameters'

/** The server's numbers for the kinds of rankings. Those with 0 have an endpoint of their own. */
const rankTypes = { appWealth: 1, appCharm: 2, appRoom: 0, room: 1, roomProfit: 0 }
export type RankTopStyle = keyof typeof rankTypes
export type RankTimeStyle = keyof typeof periods
const periods = { daily: 5, weekly: 4, monthly: 3 }

const userRank = get(
  '/api/rank/commonly',
  (top: RankTopStyle, time: RankTimeStyle, roomId: string | null, isInRoom: boolean | null) => ({
    rankType: isInRoom ? 1 : rankTypes[top],
    frequencyType: periods[time],
    roomId,
    isInRoom,
    size: isInRoom ? 100 : 50,
  }),
  data(RankResponse),
)

const ofStep = (eventType: string, timesCount: StrategyPushTimesCount, roomId: string) => ({
  eventType,
  timesCount,
  roomId,
})
const found = (pageNum: number, searchKey: string | null = null) => ({ pageNum, pageSize: 20, searchKey })

export const CommonApi = endpointGroup('CommonApi', {
  ...client,

  /** Returns whether there is a newer version of the application, and whether the user must install it. */
  getVersion: post('/api/app/version/get', () => publicParamProvider().future, data(VersionModel), 'repeatable'),
  getSupportedCountryList: get('/country-list/supported', noParameters, required(lenientList(CountryInfo))),
  getHotCountryList: get('/country-list/hot', noParameters, required(lenientList(CountryInfo))),

  getSMSCode: post('/oauth2/sendSms', (request: GetSMSCodeRequest) => request, noResult),
  verifySMSCode: post('/oauth2/verify/code', (request: VerifyCodeRequest) => request, noResult),

  /** Returns the address and the credentials for uploading one file, or null if the request fails. */
  getUploadParam: withFallback(null, get('/api/resource/header-upload-param', noParameters, required(UploadParam))),
  getUploadParamList: withFallback(
    [],
    get('/api/resource/header-upload-param/list', (num: number) => ({ num }), required(lenientList(UploadParam))),
  ),
  uploadLog: post('/api/user/upload/log/save', (logUrl: string) => ({ logUrl }), success),

  /** Returns a ranking of users. Returns null for "appRoom", because `getRoomRank` has the ranking of rooms. */
  getUserRank: async (top: RankTopStyle, time: RankTimeStyle, roomId: string | null, isInRoom: boolean | null) =>
    top === 'appRoom' ? null : userRank(top, time, roomId, isInRoom),
  getUserRankIncome: get(
    '/api/rank/income/commonly',
    (time: RankTimeStyle, roomId: string) => ({ frequencyType: periods[time], roomId, size: 100 }),
    data(RankResponse),
  ),
  getRoomRank: get(
    '/api/rank/room/commonly',
    (time: RankTimeStyle) => ({ frequencyType: periods[time], size: 50 }),
    data(RoomRankRes),
  ),
  getUserRankAll: get(
    '/api/room/rank/val',
    (time: RankTimeStyle, roomId: string) => ({ type: periods[time], roomId }),
    data(RankAllResponse),
  ),

  getFaceList: get('/api/expression/queryList', noParameters, listOf(FaceListModel)),
  /** Lets the server check the content of a private message. Returns whether it may be sent. */
  shumeiAudit: post(
    '/api/shumei/audit',
    (receiveUid: number, type: string, content: string) => ({ receiveUid, type, content }),
    requiredOnSuccess(bool, false),
    'repeatable',
  ),

  getStrategyPushConfig: post(
    '/api/strategyPush/getStrategyPushConfig',
    () => ({}),
    dataOnSuccess(lenientList(StrategyPushConfigModel), []),
    'repeatable',
  ),
  getStrategyPushData: post('/api/strategyPush/getStrategyPush', ofStep, data(StrategyPushDataModel), 'repeatable'),
  strategyThrowAway: post('/api/strategyPush/throwAway', ofStep, success),
  pushClick: post('/api/statistics/pushClick', (uid: number, pushId: string) => ({ uid, pushId }), success),
  /**
   * Makes the server announce the user's vehicle, an animated item, to everybody in the room. A failure is only logged.
   */
  inRoomSendPropInfo: withFallback(undefined, get('/api/room/inRoom/sendPropInfo', ofRoom, noResult, 'once')),
  /** Makes the server write into the room's chat that the user has entered. */
  inRoomSendScreen: withFallback(undefined, get('/api/room/inRoom/sendScreen', ofRoom, noResult, 'once')),

  getInviteInfo: get('/api/invite/info', noParameters, data(InviteModel)),
  getInviteCodeCheck: get('/api/invite/codeCheck', (inviteCode: string) => ({ inviteCode }), dataOr(bool, false)),
  getMyInviteList: get('/api/agent/myInviteList', (page: number) => ({ page }), listOf(InviteUserModel)),
  getInviteRecord: get('/api/invite/record', found, data(InviteDetailModel)),
  getInviteIncomeRecord: get('/api/invite/income', found, data(InviteDetailModel)),

  getAristocracy: get('/api/aristocracy', noParameters, listOf(AristocracyModel)),
  getAristocracyHistory: get(
    '/api/aristocracy/history',
    (pageNum: number) => ({ pageNum, pageSize: 20 }),
    data(AristocracyRecordModel),
  ),
  getAristocracyPlaque: get('/api/aristocracy/plaque', noParameters, listOf(AristocracyPlaqueModel)),
  getAristocracyGiftInfo: get('/api/aristocracy/giveInfo', noParameters, required(AristocracyGiftInfoModel)),
  /** Claims a celebrity title for the signed-in user. Each title has only one holder. */
  aristocracyGet: post('/api/aristocracy/get', (id: number) => ({ id }), success),
  aristocracyGive: post(
    '/api/aristocracy/give',
    (aristocracyId: number, targetUid: number) => ({ aristocracyId, targetUid }),
    success,
  ),
  aristocracyBuy: post(
    '/api/aristocracy/buy',
    (aristocracyId: number, gradeId: number, targetUid: number | null) => ({ aristocracyId, gradeId, targetUid }),
    success,
  ),
})
