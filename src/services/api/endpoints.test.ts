// @vitest-environment jsdom
import { expect, test, vi } from 'vitest'
import { ClientInitReq } from '../../model/common/client_init'
import { StrategyPushTimesCount } from '../../model/home/strategy_push'
import {
  GetSMSCodeRequest,
  GetSMSPurpose,
  LoginType,
  ResetPasswordRequest,
  SetPasswordRequest,
  VerifyCodeRequest,
} from '../../model/login/login'
import { UsePropRequest } from '../../model/me/prop'
import { CoinToUsdRes, CoinUserPresentRes } from '../../model/me/purse'
import { RechargeModel } from '../../model/me/recharge'
import { CryptUtil } from '../../utils/crypt_util'
import { Logger } from '../../utils/logger/logger'
import { CommonApi } from './common_api'
import { ConfigApi } from './config_api'
import { LoginApi } from './login_api'
import { TokenApi } from './token_api'
import { UserApi } from './user_api'
import { signInAs } from './with_peer'

const facades = { CommonApi, ConfigApi, LoginApi, TokenApi, UserApi }
type Facades = typeof facades
/** Something to ask each endpoint for; a missing one doesn't compile. */
type Arguments<F> = { [O in keyof F]: F[O] extends (...args: infer A) => unknown ? A : never }
type Asked = { [F in keyof Facades]: Arguments<Facades[F]> }

const phone = { areaCode: '966', phone: '5550001' }
const sealed = await CryptUtil.encrypt('123456')
const step = ['RECOMMEND_IN_ROOM', new StrategyPushTimesCount({ timer: 1800, count: 1 }), '500'] as const
const photos = [{ sort: 0, id: 0, photoUrl: 'pictures/1' }]
const transfer = new CoinUserPresentRes({ targetUid: 1002, goldenTicketNum: 5, remark: '' })
const profile = { nick: 'Ana', gender: 2, avatar: 'pictures/2', birth: '2000-01-31' }

const asked: Asked = {
  CommonApi: {
    clientInit: [
      new ClientInitReq({
        deviceId: 'd',
        model: '',
        os: 'android',
        osVersion: '',
        app: 'vomo',
        appVersion: '1.0.0',
        appVersionCode: '33',
        channel: '',
        deviceBrand: '',
        systemLanguage: 'en',
        appLanguage: 'en',
        isp: '',
        isPhysicalDevice: false,
        bundleId: '',
      }),
    ],
    modifyLanguage: ['ar'],
    getVersion: [{ appVersion: '1.0.0' }],
    getBanner: [1],
    getDefaultCountry: [],
    getSupportedCountryList: [],
    getHotCountryList: [],
    getSMSCode: [new GetSMSCodeRequest({ ...phone, purpose: GetSMSPurpose.register, type: 1, language: 'en' })],
    verifySMSCode: [new VerifyCodeRequest({ ...phone, code: '1234' })],
    getUploadParam: [],
    getUploadParamList: [2],
    uploadLog: ['logs/1'],
    getUserRank: ['appWealth', 'daily', null, false],
    getUserRankIncome: ['weekly', '500'],
    getRoomRank: ['monthly'],
    getUserRankAll: ['daily', '500'],
    getFaceList: [],
    shumeiAudit: [1002, 'text', 'Hello'],
    getStrategyPushConfig: [],
    getStrategyPushData: [...step],
    strategyThrowAway: [...step],
    pushClick: [1001, '7'],
    shengwangCallBack: ['Analysis_IP', 'ip: ', 1001],
    inRoomSendPropInfo: ['500'],
    inRoomSendScreen: ['500'],
    getInviteInfo: [],
    getInviteCodeCheck: ['V1002'],
    getMyInviteList: [1],
    getInviteRecord: [1],
    getInviteIncomeRecord: [1, 'pia'],
    getAristocracy: [],
    getAristocracyHistory: [1],
    getAristocracyPlaque: [],
    getAristocracyGiftInfo: [],
    aristocracyGet: [1],
    aristocracyGive: [1, 1002],
    aristocracyBuy: [1, 10, null],
  },
  ConfigApi: { getConfigId: ['logger_config'], getFunctionList2: ['500'], getLongLinkUrl: [] },
  LoginApi: {
    login: [{ code: '5550001', areaCode: '966', loginType: LoginType.password, passwd: sealed }],
    bindAccount: ['', '5559999', '966'],
    resetPasswd: [new ResetPasswordRequest({ code: '5550001', newPasswd: sealed, smsCode: '1234', areaCode: '966' })],
    setPassword: [new SetPasswordRequest({ ...phone, password: sealed })],
  },
  TokenApi: { getAgoraToken: ['500'], getTimToken: [], getGameToken: [], getLongLinkToken: [] },
  UserApi: {
    getMyUserInfo: [],
    getUser: [1002],
    getUserPageHome: [1002],
    hasUser: ['966', '5550001'],
    postCompleteUser: [{ ...profile, uid: 1001, code: '', inviteCode: '' }],
    modifyUser: [{ ...profile, signature: null }],
    getUserPhotoList: [],
    addPrivatePhoto: [photos],
    editOrDeletePrivatePhoto: [photos],
    getAccount: [],
    logout: [],
    logoff: [],
    inviteCodeRebind: ['V1002'],
    report: [{ reportType: 1, reportId: 1002, photosList: [], categoriesList: [2], description: 'Rude' }],

    userFollow: [1005, true],
    userFollowersList: [1],
    userFollowingList: [1],
    userFriends: ['ben'],
    userVisitorsList: [1],
    userBlackList: [1],
    getUserIsBlack: [1002],
    updateBlack: [1002, true],
    getGiftWall: [1002, 1],
    highestIntimacyInfo: [1003],
    relationInfo: [1002],
    agentGetDetailList: [[7]],
    agentOperation: [7, 1, 2, 1, 1002],
    bdAgentOperation: [8, 2],
    bdChannelOperation: [9, 1],

    getUserPurse: [],
    getProportion: [2],
    getUserRevenueBill: [1, 1],
    coinToUsd: [new CoinToUsdRes({ currencyType: 2, usdNum: 10 })],
    getUserIsAgentCoinTransfer: [],
    getUserIsAnchorDiamondTransfer: [],
    getDealer: [1003],
    dealerToCoin: [transfer],
    dealerTransfer: [transfer],
    isSubordinate: [1012],
    queryRechargeByChannel: [],
    createRechargeGoogle: [
      new RechargeModel({ productId: 'coins_700', channel: 'google', merchant: 1, countryRechargeChannelConfigId: '' }),
    ],
    getFirstGiftBag: [],
    storeGetOnSalePropList: [1, 3],
    storeGetNewProductFlag: [],
    purchaseOnSaleProp: [3, 301, 7],
    getUserGiftList: [],
    getUserPropList: [3],
    useProp: [new UsePropRequest({ goodsType: 3, goodsId: 302, useState: 1 })],
    sendProp: [1002, 1_001_302],
    getUserCanSendSelf: [],

    getVip: [],
    buyVip: [1],
    getVipSetting: [1001],
    editVipSetting: [10_010, true],
    getVipRevenueBill: [1],
    getGiveExperienceCard: [],
    giveExperienceCard: [1002],
    vipBlock: [71_023],
    vipUnBlock: [1023],
    getVipBackground: [1001],
    addVipBackground: [1001, 'pictures/3'],
    editVipBackground: [1001, true],
    getUserActiveLevel: [],
    getUserCharmLevel: [],
    getUserWealthLevel: [],
    getMedal: [2],
    getBadgeModelList: [1],
    getBadgeAchievedList: [1002],
    getBadgeWearingNum: [],
    badgeWear: [['100']],
    signInfo: [],
    sign: [],
    missionList: [],
    claimMission: [2],
  },
}

const calls = Object.entries(asked).flatMap(([facade, operations]) =>
  Object.entries(operations).map(([name, args]) => {
    const call: (...args: unknown[]) => Promise<unknown> = facades[facade as keyof Facades][name as never]
    return [`${facade}.${name}`, () => call(...args)] as const
  }),
)
/** Ana is no dealer, and nobody is blocked. */
const denied = ['getUserIsAgentCoinTransfer', 'getUserIsAnchorDiamondTransfer', 'getUserIsBlack']

test.each(calls)('%s', async (name, call) => {
  signInAs(1001)
  const log = vi.spyOn(Logger, 'network')
  const answer = await call()
  expect(log.mock.calls.filter(([event]) => event !== 'connectivity_changed')).toEqual([])
  expect(answer).not.toBeNull()
  expect(answer).not.toEqual([])
  expect(answer === false).toBe(denied.some((operation) => name.endsWith(operation)))
  log.mockRestore()
})
