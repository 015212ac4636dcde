import { bool, int, list, mainList, opt, record, text } from '#/model/record'
import { tr } from '#/utils/translate'

/** A reward. Coins and similar things have an `amount`. Other items can be used for `durationDays`. */
export class SignUpResourceModel extends record('SignUpResourceModel', {
  resourceId: int,
  arName: text,
  enName: text,
  packId: int,
  resourceType: int,
  goodsConsumeType: int,
  prizeIcon: text,
  prizeId: int,
  durationType: int,
  durationDays: int,
  amount: int,
}) {
  /** The quantity, or the time for which the reward can be used. */
  get label(): string {
    if (this.goodsConsumeType === 1) return `x${this.amount}`
    if (this.durationType === 1) return tr('Permanent')
    return tr('x{} days', this.durationDays)
  }
}

export class SignUpInfoListItemModel extends record('SignUpInfoListItemModel', {
  dayIdx: int,
  rewardPackId: int,
  signed: bool,
  thisDay: bool,
  rewardVOs: opt(list(SignUpResourceModel)),
}) {}

export class AristocracySignInfoModel extends record('AristocracySignInfoModel', {
  source: int,
  rewardVOs: SignUpResourceModel,
}) {
  /** True if the user gets this reward with the daily check-in. Otherwise, it is only advertised. */
  get isIncluded(): boolean {
    return this.source === 0 || this.source === 1
  }
}

export class SignUpInfoListModel extends record('SignUpInfoListModel', {
  continuousDays: int,
  signInfos: opt(mainList(SignUpInfoListItemModel)),
  aristocracySignInfo: opt(AristocracySignInfoModel),
}) {}

/** Status of a mission. All other values mean that the user has claimed the reward. */
export const MissionStatus = { open: 1, done: 2 }

export class MissionModel extends record('MissionModel', {
  missionId: int,
  missionName: text,
  missionDesc: text,
  icon: text,
  status: int,
  taskVal: int,
  rate: int,
  rewardVOs: list(SignUpResourceModel),
}) {
  get isClaimed(): boolean {
    return !Object.values(MissionStatus).includes(this.status)
  }
}

export class MissionListModel extends record('MissionListModel', {
  missionType: int,
  typeDesc: text,
  missionInfos: list(MissionModel),
}) {}
