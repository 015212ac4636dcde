import { BadgeModel, BadgeSpreadModel } from '#/model/me/badge'
import { MissionListModel, SignUpInfoListModel, SignUpResourceModel } from '#/model/me/daily_reward'
import { UserLevelMedalModel, UserLevelModel } from '#/model/me/level'
import { UserVipPropInfoDto } from '#/model/me/prop'
import { VipBlockModel, VipInfoModel } from '#/model/me/vip'
import { VipDetialRequest, VipSetModel } from '#/model/me/vip_setting'
import { bool, int, type Kind, or } from '#/model/record'
import {
  data,
  dataOnSuccess,
  get,
  lenientList,
  listOf,
  noParameters,
  post,
  reply,
  required,
  success,
} from '#/services/api/endpoint'

const ofUser = (uid: number) => ({ uid })
const toUser = (targetUid: number) => ({ targetUid })

const wearingNum: Kind<number> = {
  read: (json) => or(int, 0).read((json as { wearingNum?: number }).wearingNum ?? null),
}

/** Endpoints for VIP, levels, badges, the daily check-in and missions. */
export const membership = {
  getVip: get('/api/vip', noParameters, data(VipInfoModel)),
  /** Buys VIP for another user, or for the signed-in user if `targetUid` is null. */
  buyVip: post('/api/vip/buy', (gradeId: number, targetUid: number | null = null) => ({ gradeId, targetUid }), success),
  getVipSetting: get('/api/vip/setting', ofUser, data(VipSetModel)),
  editVipSetting: post('/api/vip/setting', (id: number, open: boolean) => ({ id, open }), success, 'repeatable'),
  getVipRevenueBill: get(
    '/api/vip/history',
    (pageNum: number) => ({ pageNum, pagePage: 20 }),
    required(VipDetialRequest),
  ),
  /** Returns how many trial cards for VIP the user can still give away. */
  getGiveExperienceCard: get('/api/vip/giveExperienceCard', noParameters, reply(int)),
  giveExperienceCard: post('/api/vip/giveExperienceCard', toUser, success),
  vipBlock: get('/api/vip/block', (userNo: number) => ({ userNo }), data(VipBlockModel)),
  /** Pays coins to lift the ban of another user. It is never retried, because the user could pay twice. */
  vipUnBlock: get('/api/vip/unblock', toUser, success, 'once'),
  getVipBackground: get('/api/vip/background', ofUser, data(UserVipPropInfoDto)),
  addVipBackground: post(
    '/api/vip/background',
    (uid: number, backgroundUrl: string) => ({ uid, backgroundUrl }),
    success,
  ),
  editVipBackground: post(
    '/api/vip/background/use',
    (uid: number, use: boolean) => ({ uid, use }),
    success,
    'repeatable',
  ),

  getUserActiveLevel: get('/api/user/level/active', noParameters, data(UserLevelModel)),
  getUserCharmLevel: get('/api/user/level/charm', noParameters, data(UserLevelModel)),
  getUserWealthLevel: get('/api/user/level/wealth', noParameters, data(UserLevelModel)),
  getMedal: get('/api/user/level/getMedal', (type: number) => ({ type }), data(UserLevelMedalModel)),

  getBadgeModelList: get(
    '/api/medal/showList',
    (type: number) => ({ type }),
    dataOnSuccess(lenientList(BadgeModel), []),
  ),
  getBadgeAchievedList: get('/api/medal/achieved', toUser, dataOnSuccess(lenientList(BadgeSpreadModel), [])),
  /** Returns how many badges the user can wear at once. */
  getBadgeWearingNum: get('/api/medal/wearingNum', noParameters, dataOnSuccess(wearingNum, 0)),
  badgeWear: post('/api/medal/wear', (medalIds: readonly string[]) => ({ medalIds }), success, 'repeatable'),

  signInfo: get('/api/mission/signInfo', noParameters, data(SignUpInfoListModel)),
  sign: post('/api/mission/sign', () => ({}), dataOnSuccess(bool, true)),
  missionList: get('/api/mission/list', noParameters, listOf(MissionListModel)),
  claimMission: post(
    '/api/mission/claimReward',
    (missionId: number) => ({ missionId }),
    data(lenientList(SignUpResourceModel)),
  ),
}
