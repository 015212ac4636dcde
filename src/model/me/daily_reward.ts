import { bool, int, list, opt, record, text } from '../record'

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
}) {}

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
}) {}

export class SignUpInfoListModel extends record('SignUpInfoListModel', {
  continuousDays: int,
  signInfos: opt(list(SignUpInfoListItemModel)),
  aristocracySignInfo: opt(AristocracySignInfoModel),
}) {}

/** Status 1 is in progress, 2 done, anything else claimed. */
export class MissionModel extends record('MissionModel', {
  missionId: int,
  missionName: text,
  missionDesc: text,
  icon: text,
  status: int,
  taskVal: int,
  rate: int,
  rewardVOs: list(SignUpResourceModel),
}) {}

export class MissionListModel extends record('MissionListModel', {
  missionType: int,
  typeDesc: text,
  missionInfos: list(MissionModel),
}) {}
