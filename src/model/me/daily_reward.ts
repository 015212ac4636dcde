import { bool, int, list, mainList, opt, record, text } from '#/model/record'
import { tr } from '#/utils/translate'

/** Coins and the like come by `amount`, other goods for `durationDays`. */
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
  /** How many of it, or for how long. */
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
  /** Whether it comes with the check-in. */
  get isIncluded(): boolean {
    return this.source === 0 || this.source === 1
  }
}

export class SignUpInfoListModel extends record('SignUpInfoListModel', {
  continuousDays: int,
  signInfos: opt(mainList(SignUpInfoListItemModel)),
  aristocracySignInfo: opt(AristocracySignInfoModel),
}) {}

/** Any other status is that of a mission whose reward was claimed. */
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
