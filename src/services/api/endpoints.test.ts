// @vitest-environment jsdom
import { expect, test, vi } from 'vitest'
import { ClientInitReq } from '#/model/common/client_init'
import { SendRoomGiftRequest, SendType } from '#/model/gift/room_gift'
import { StrategyPushTimesCount } from '#/model/home/strategy_push'
import {
  GetSMSCodeRequest,
  GetSMSPurpose,
  LoginType,
  ResetPasswordRequest,
  SetPasswordRequest,
  VerifyCodeRequest,
} from '#/model/login/login'
import { UsePropRequest } from '#/model/me/prop'
import { CoinToUsdRes, CoinUserPresentRes } from '#/model/me/purse'
import { RechargeModel } from '#/model/me/recharge'
import { SendRoomMsgRequest } from '#/model/room/room_chat'
import { CryptUtil } from '#/utils/crypt_util'
import { Logger } from '#/utils/logger/logger'
import { CommonApi } from './common_api'
import { ConfigApi } from './config_api'
import { DynamicApi } from './dynamic_api'
import { HomeApi } from './home_api'
import { LoginApi } from './login_api'
import { OldHomeApi } from './old_home_api'
import { RoomApi } from './room_api'
import { TokenApi } from './token_api'
import { UserApi } from './user_api'
import { peer, signInAs } from './with_peer'

const facades = { CommonApi, ConfigApi, DynamicApi, HomeApi, LoginApi, OldHomeApi, RoomApi, TokenApi, UserApi }
type Facades = typeof facades
/** Something to ask each endpoint for; a missing one doesn't compile. */
type Arguments<F> = { [O in keyof F]: F[O] extends (...args: infer A) => unknown ? A : never }
type Asked = { [F in keyof Facades]: Arguments<Facades[F]> }

const phone = { areaCode: '966', phone: '5550001' }
const sealed = await CryptUtil.encrypt('123456')
const step = ['RECOMMEND_IN_ROOM', new StrategyPushTimesCount({ timer: 1800, count: 1 }), '500'] as const
const photos = [{ sort: 0, id: 0, photoUrl: 'pictures/1' }]
const transfer = new CoinUserPresentRes({ targetUid: 1012, goldenTicketNum: 5, remark: '' })
const party = { picUrl: 'pictures/4', topic: 'Songs', description: '', duration: 60, beginTime: 4e12, tagIds: [1] }
const here = { longitude: 46.68, latitude: 24.71 }
const moment = { ...here, material: 'pictures/5', address: 'Riyadh', targets: [1002, 1003], status: 1, type: 1 }
const gift = { roomId: '500', giftId: 101, giftCount: 1, giftSource: 1, comboId: '', comboCount: 1, price: 1 }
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
    getVersion: [],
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
  DynamicApi: {
    invitationGetList: [{ pageNum: 1, pageSize: 20, targetUid: 1002, status: 0 }],
    invitationGetMapList: [1, 20, here],
    invitationGetMeOrFriend: [5000, here, 1],
    invitationDetail: [2],
    invitationUserBrowse: [2],
    invitationSend: [moment],
    invitationComment: [2, 'Lovely'],
    invitationReply: [2, moment],
    invitationIsLike: [2, true],
    userMatchAvatar: [here],
    mapMatch: [here],
    userModifyCoordinate: [here],
    userAddBlock: [1009],
    getPostList: [1002],
    invitationDetail2: [2],
    invitationComment2: [2, 'Lovely'],
    invitationCollect2: [2, true],
    invitationSignUp2: [6, true],
    invitationUninterested2: [1010],
    invitationDelete2: [1],
    invitationSend2: [
      {
        ...here,
        context: '',
        material: '',
        type: 1,
        address: '',
        label: 6,
        topic: 'T',
        description: '',
        stime: '',
        etime: '',
      },
    ],
    invitationReport2: [2, 1002, 'Spam'],
  },
  HomeApi: {
    partyGameList: [2, 1],
    partyDetail: [1],
    partyFollowerList: [2, 1],
    partyRank: [1, 1, 1],
    partyGameTagList: [],
    partyPreCheck: [],
    partyCreate: [party],
    editParty: [9, party],
    partySubscribe: [4, 1],
    partyCancel: [9],
    homeRecommendList: [1, 'SA', []],
    friendPlayingList: [],
    getHomeCountryList: [],
    queryRelated: [1],
    searchUser: ['be'],
    searchRoom: ['905'],
    luckyWheelGet: ['500'],
    luckyWheelJoin: [2],
    luckyWheelStar: [1],
    luckyWheelCancel: [1],
    clearRoomMsg: ['500'],
    getSendGiftMaxNum: [],
    getNewUserRewardPack: [],
  },
  OldHomeApi: {
    getHomeBannerList: [],
    getHomeUserList: [],
    getHomeDynamicList2: [],
    getHomeOfficial: [],
    getHomeSignUp: [],
    getHomeUserRank: [],
    getDayList: [new Date().toISOString().slice(0, 7)],
    getInvitationByDay: [`${new Date().toISOString().slice(0, 10)} 00:00:00`],
  },
  LoginApi: {
    login: [{ code: '5550001', areaCode: '966', loginType: LoginType.password, passwd: sealed }],
    bindAccount: ['', '5559999', '966'],
    resetPasswd: [new ResetPasswordRequest({ code: '5550001', newPasswd: sealed, smsCode: '1234', areaCode: '966' })],
    setPassword: [new SetPasswordRequest({ ...phone, password: sealed })],
  },
  RoomApi: {
    enterRoom: ['502', { appVersion: '1.0.0' }],
    exitRoom: ['500'],
    createRoom: ['pictures/6', 'en', 'Be kind', 'A second room'],
    getRoomInfo: ['500'],
    updateRoomInfo: [{ roomId: '500', title: 'New', roomLock: true, roomPasswd: sealed }],
    getRoomMode: ['500'],
    checkInRoom: ['500'],
    roomReconnectReport: ['500'],
    roomMicHeartbeat: ['500', 1001],
    genGlobalToken: ['room:500'],
    reportChannelState: [4e12, 30, 'one_on_mic', '500', 'none'],
    followRoom: ['502'],
    getHotScore: ['500'],
    sendRoomChatMsg: [new SendRoomMsgRequest({ event: 'RoomScreenMessageEvent', roomId: '500', data: 'Hello' })],
    sendWebCome: ['ar', '500'],

    getRoomMicList: ['500'],
    upMic: ['500', 5],
    downMic: ['500', 0],
    muteMic: ['500', 3],
    unMuteMic: ['500', 3],
    lockMic: ['500', 5, true],
    roomMicAdjust: ['500', 3],
    kickDownMic: ['500', 3, 1002],
    inviteUpMic: ['500', 1003],
    getRoomAudienceList: ['500'],
    roomAudienceTop3ListApi: ['500'],
    getRoomUserInfo: ['500', 1002],
    getManagerList: ['500'],
    addManager: ['500', 1003],
    removeManager: ['500', 1002],
    getRoomBlackList: ['500'],
    removeRoomBlack: ['500', 1006],
    getSilenceList: ['500'],
    roomSilence: ['500', 1, 1002, 2],
    getRoomSilenceOption: [],
    kickOutRoom: [1002, '500', 1],

    sendGift: [new SendRoomGiftRequest({ ...gift, sendType: SendType.single, targetUids: [1002] })],
    tabGiftList: [],
    getLuckyGiftList: [],
    isCharmEnable: ['500'],
    updateCharmStatus: ['500', true],
    charmRank: ['500', 1002],
    charmSwitch: [2, '500'],

    luckyBagConfig: ['500'],
    luckyBagList: ['500'],
    luckyBagSend: [{ roomId: '500', type: 1, gold: 1000, numberOfRecipients: 5, countdown: 60 }],
    luckyBagGrab: ['1'],
    getRoomPkInfo: ['501'],
    pkBegin: ['500', 3, [1001, 1002].map((uid, i) => ({ uid, identity: i + 1, micIndex: i }))],
    pkEnd: ['501'],
    hasActiveRocketByRoomId: ['500'],
    doLobbyAction: [true, 1, '500'],
    getFunctionLobbyList: [''],
    getLobbyPlayToLists: ['500'],
    getGameBigWinShow: [],
    getGameBigWinRankResult: ['1', 1],
    getRoomPartyList: ['500', false, 1],
    openPlayerAction: [false, '500'],
    closePlayerAction: ['500'],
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

/** What has happened before. */
const news: [uid: number, name: string, given: Record<string, unknown>][] = [
  [1001, 'POST /oauth2/verify/code', { code: '5559999', areaCode: '966', smsCode: '1234' }],
  [1001, 'POST /api/room/inRoom', { roomId: '500', roomPasswd: '' }],
  [1002, 'POST /api/room/inRoom', { roomId: '500', roomPasswd: '' }],
  [1002, 'POST /api/room/mic/up', { roomId: '500', position: 3 }],
  [1003, 'POST /api/gift/send', { ...gift, sendType: 1, targetUids: [1002] }],
  [1001, 'POST /api/room/manager/add', { roomId: '500', targetUid: 1002 }],
  [1001, 'POST /api/room/manager/silence', { roomId: '500', targetUid: 1007, type: 1, timeType: 1 }],
  [1001, 'POST /api/room/kick/out', { roomId: '500', targetUid: 1006, type: 2 }],
  [1002, 'POST /api/redPacket/push', { roomId: '500', type: 1, gold: 100, numberOfRecipients: 5, countdown: 0 }],
  [1002, 'POST /api/room/manager/add', { roomId: '501', targetUid: 1001 }],
  [1002, 'POST /api/room/pk/begin', { roomId: '501', duration: 3, pkUserList: [{ uid: 1002 }, { uid: 1003 }] }],
  [1001, 'POST /api/wheel/createLuckyWheel', { roomId: '500', entryFee: 10, canParticipateNumber: 8 }],
  [1002, 'POST /api/wheel/createLuckyWheel', { roomId: '501', entryFee: 10, canParticipateNumber: 8 }],
  [1003, 'POST /api/wheel/joinLuckyWheel', { wheelId: 1 }],
  [1004, 'POST /api/wheel/joinLuckyWheel', { wheelId: 1 }],
  [1001, 'POST /api/room/party/create', { ...party, tagIdList: ['1'] }],
  [1001, 'GET /invitation2/isSignUp', { id: 6, isSignUp: 1 }],
]

const calls = Object.entries(asked).flatMap(([facade, operations]) =>
  Object.entries(operations).map(([name, args]) => {
    const call: (...args: unknown[]) => Promise<unknown> = facades[facade as keyof Facades][name as never]
    return [`${facade}.${name}`, () => call(...args)] as const
  }),
)
/** Ana is no dealer and not new, and nobody is blocked. */
const denied = ['getUserIsAgentCoinTransfer', 'getUserIsAnchorDiamondTransfer', 'getUserIsBlack', 'isSubordinate']
const absent = ['getNewUserRewardPack']

test.each(calls)('%s', async (name, call) => {
  signInAs(1001)
  for (const [uid, request, given] of news) await peer.as(uid, request, given)
  const log = vi.spyOn(Logger, 'network')
  const answer = await call()
  expect(log.mock.calls.filter(([event]) => event !== 'connectivity_changed')).toEqual([])
  expect(answer === null).toBe(absent.some((operation) => name.endsWith(operation)))
  expect(answer).not.toEqual([])
  expect(answer === false).toBe(denied.some((operation) => name.endsWith(operation)))
  log.mockRestore()
})

test('what the user does shows in what the server tells next', async () => {
  const coins = async () => (await UserApi.getUserPurse())!.coin
  const me = async () => (await UserApi.getMyUserInfo()).userBaseInfo
  const before = await coins()
  await UserApi.buyVip(1)
  await UserApi.claimMission(2)
  expect([await coins(), (await me()).userLevel?.vipLevel]).toEqual([before - 1200 + 10, 1])
  expect((await UserApi.getUserRevenueBill(1, 1)).list.map(({ amount }) => amount)).toEqual([10, -1200, 500])

  await UserApi.purchaseOnSaleProp(3, 301, 7)
  await UserApi.useProp(new UsePropRequest({ goodsType: 3, goodsId: 301, useState: 1 }))
  expect((await me()).avatarWidget).toMatchObject({ goodsId: 301, state: 2 })
  await UserApi.sendProp(1009, 1_001_301)
  expect((await me()).avatarWidget).toBeNull()
  expect(await UserApi.getUserPropList(3, 1009)).toContainEqual(expect.objectContaining({ goodsId: 301, state: 1 }))

  expect(await UserApi.userFollow(1009, true)).toBe('FOLLOW_FOLLOWING')
  expect((await UserApi.getUserPageHome(1009))!.userRelation).toBe('FOLLOW_FOLLOWING')
})

test('a transfer that was made never looks like a failure, and one that was refused does', async () => {
  peer.script('/api/coin/dealer/transfer', { data: { num: 5, operationTime: 'now' } })
  expect(await UserApi.dealerTransfer(transfer)).toBeNull()
  peer.script('/api/coin/dealer/transfer', { code: 4062, message: 'Not today' })
  await expect(UserApi.dealerTransfer(transfer)).rejects.toThrow('Not today')
})
