import { LanguageInfo } from '#/model/common/language_info'
import { GamePartyIMModel } from '#/model/home/game_party'
import { BaseUserInfo } from '#/model/me/base_user_info'
import { enumOf, int, jsonObject, type Kind, list, opt, or, record, text, type ValueOf } from '#/model/record'
import { readJson } from '#/utils/read_json'
import { type Text, tr } from '#/utils/translate'

/** Field type: a text in several languages, any of which may be missing. Null if all of them are missing. */
export const texts: Kind<LanguageInfo | null> = {
  read: (json) => LanguageInfo.mayfromJson(opt(jsonObject).read(json)),
}

export class Goods extends record('Goods', {
  goodsType: int,
  goodsId: int,
  goodsImg: opt(text),
  days: int,
  enShowNumStr: opt(text),
  arShowNumStr: opt(text),
  arName: opt(text),
  enName: opt(text),
  consumeType: int,
  durationType: int,
}) {}

export class RewardPackModel extends record('RewardPackModel', {
  enTitle: opt(text),
  arTitle: opt(text),
  trTitle: opt(text),
  idTitle: opt(text),
  text,
  linkUrl: text,
  list: list(Goods),
}) {}

/** A message about money that one user gave to another. Private chats use it, too. */
export class TransferAccountsModel extends record('TransferAccountsModel', {
  titleAr: text,
  titleEn: text,
  titleTr: opt(text),
  titleId: opt(text),
  uid: int,
  digitalCurrency: int,
  num: int,
  remark: text,
  operationTimestamp: int,
}) {}

/** A message about money that was added to the user's wallet, or taken from it. */
export class VomoPurseTransferAccountsModel extends record('VomoPurseTransferAccountsModel', {
  uid: or(int, 0),
  digitalCurrency: int,
  /** Amount. For US dollars, in cents. */
  num: int,
  title: or(text, ''),
  titleAr: or(text, ''),
  titleTr: or(text, ''),
  titleId: or(text, ''),
  remark: or(text, ''),
  linkUrl: or(text, ''),
  sendTime: or(int, 0),
  pic: or(text, ''),
  remarkAr: or(text, ''),
}) {}

/** A message about an invited friend, who has become active or is no longer a friend. */
export class VomoInviteFriendModel extends record('VomoInviteFriendModel', {
  event: or(int, 0),
  text: or(text, ''),
  userInfo: BaseUserInfo,
}) {
  get title(): string {
    return tr(this.event === 1 ? 'Release Friend Relationship' : 'Activate friends')
  }
}

export class VomoSystemComplexModel extends record('VomoSystemComplexModel', {
  titleMap: texts,
  textMap: texts,
  linkUrl: opt(text),
  picUrl: opt(text),
  /** 1: the link opens more details. 2: the message is about a party. */
  event: opt(int),
  eventPayload: opt(text),
  list: opt(list(Goods)),
}) {
  /** The content of a message about a party, or null for other messages. */
  get party(): GamePartyIMModel | null {
    return this.event === 2 ? GamePartyIMModel.fromJson(readJson(this.eventPayload ?? '')) : null
  }
}

export class AristocracyInfo extends record('AristocracyInfo', {
  aristocracyId: int,
  iconUrl: text,
  day: int,
  nameMap: opt(LanguageInfo),
}) {}

export class AristocracyMsgModel extends record('AristocracyMsgModel', {
  titleMap: LanguageInfo,
  textMap: opt(LanguageInfo),
  /** 1: the title can be renewed. 2: a gift from another user. 3: a gift from the system. */
  type: int,
  remarkMap: opt(LanguageInfo),
  linkUrl: text,
  aristocracyInfo: AristocracyInfo,
  sendUserNo: opt(int),
}) {}

export class VipMsgInfoModel extends record('VipMsgInfoModel', {
  vipLevel: int,
  iconUrl: opt(text),
  days: opt(int),
}) {}

export class VipMsgModel extends record('VipMsgModel', {
  titleMap: LanguageInfo,
  textMap: opt(LanguageInfo),
  /** 1: the membership can be renewed. 2: VIP days from another user. 4: an item from another user. */
  type: int,
  linkUrl: opt(text),
  vipInfo: opt(VipMsgInfoModel),
  sendUserNo: opt(int),
  propIcon: opt(text),
}) {}

export class PrivatePhotoMsgModel extends record('PrivatePhotoMsgModel', {
  titleMap: LanguageInfo,
  textMap: opt(LanguageInfo),
  linkUrl: text,
}) {}

export const InvitationNoticeMsgType = enumOf('InvitationNoticeMsgType', { comment: 1, reply: 2, onMe: 3, onLike: 4 })
export type InvitationNoticeMsgType = ValueOf<typeof InvitationNoticeMsgType>

const actions: Record<InvitationNoticeMsgType, Text> = {
  [InvitationNoticeMsgType.comment]: 'Commented on your post',
  [InvitationNoticeMsgType.reply]: 'Replied to your post',
  [InvitationNoticeMsgType.onMe]: '@You',
  [InvitationNoticeMsgType.onLike]: 'Liked your post',
}

/** A message about a like, a comment or a mention by another user. */
export class InvitationNoticeMsgModel extends record('InvitationNoticeMsgModel', {
  userBaseInfoDTO: BaseUserInfo,
  type: InvitationNoticeMsgType,
  content: opt(text),
  material: opt(text),
  interactionType: int,
  /** ID of the post. */
  interactionId: int,
}) {
  get action(): string {
    return tr(actions[this.type])
  }
}

export class AgentSendsInviteIMMsgModel extends record('AgentSendsInviteIMMsgModel', {
  id: int,
  uid: opt(int),
  avatar: opt(text),
  nick: opt(text),
  type: opt(int),
  channel: opt(int),
}) {}

export class AgentSendsVerificationCodeIMMsgModel extends record('AgentSendsVerificationCodeIMMsgModel', {
  code: opt(text),
}) {}
