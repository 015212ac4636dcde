import { formatString } from '#/extension/ex_date'
import {
  enumOf,
  equal,
  type Field,
  int,
  type Kind,
  key,
  opt,
  or,
  plainRecord,
  text,
  type ValueOf,
} from '#/model/record'
import type { ImMessage } from '#/services/im/im_sdk'
import { GlobalTextDecoration } from '#/utils/global_text_decoration'
import { readJson } from '#/utils/read_json'
import { tr } from '#/utils/translate'
import {
  AgentSendsInviteIMMsgModel,
  AgentSendsVerificationCodeIMMsgModel,
  AristocracyMsgModel,
  InvitationNoticeMsgModel,
  PrivatePhotoMsgModel,
  RewardPackModel,
  TransferAccountsModel,
  VipMsgModel,
  VomoInviteFriendModel,
  VomoPurseTransferAccountsModel,
  VomoSystemComplexModel,
} from './system_msg'

export const VomoSystemMsgType = enumOf('VomoSystemMsgType', {
  none: 'none',
  rewardPackSendIMMsg: 'RewardPackSendIMMsg',
  purseTransferAccounts: 'purseTransferAccountsImMsg',
  shareRoom: 'shareRoom',
  systemComplexIMMsg: 'SystemComplexIMMsg',
  inviteActiveMsg: 'InviteActiveMsg',
  transferAccounts: 'transferAccounts',
  missionMsg: 'MissionMsg',
  aristocracyMsg: 'Aristocracy',
  vip: 'Vip',
  privatePhoto: 'PrivatePhoto',
  invitationNoticeMsg: 'InvitationNoticeMsg',
  agentSendsVerificationCodeIMMsg: 'AgentSendsVerificationCodeIMMsg',
  agentSendsInviteIMMsg: 'AgentSendsInviteIMMsg',
})
export type VomoSystemMsgType = ValueOf<typeof VomoSystemMsgType>

/** A field with the content of messages of one type. It is null in all other messages. */
const of = <F extends Field>(type: VomoSystemMsgType, content: F) => key(type, opt(content))
/** Reads "{}" as null, since it means that there is no content. */
const unlessEmpty = <F extends Field>(content: F): Kind<ValueOf<F> | null> => ({
  read: (json) => (equal(json, {}) ? null : content.read(json)),
})

/** A system message. Only the field for its own `type` has content. All others are null. */
export class VomoSystemMsgModel extends plainRecord('VomoSystemMsgModel', {
  type: VomoSystemMsgType,
  /** Time of the message, in seconds or in milliseconds. `inMilliseconds` converts both. */
  timestamp: int,
  rewardPack: of(VomoSystemMsgType.rewardPackSendIMMsg, RewardPackModel),
  purseTransferAccounts: of(VomoSystemMsgType.purseTransferAccounts, VomoPurseTransferAccountsModel),
  transferAccounts: of(VomoSystemMsgType.transferAccounts, TransferAccountsModel),
  systemComplex: of(VomoSystemMsgType.systemComplexIMMsg, unlessEmpty(VomoSystemComplexModel)),
  inviteFriend: of(VomoSystemMsgType.inviteActiveMsg, unlessEmpty(VomoInviteFriendModel)),
  aristocracy: of(VomoSystemMsgType.aristocracyMsg, unlessEmpty(AristocracyMsgModel)),
  vip: of(VomoSystemMsgType.vip, unlessEmpty(VipMsgModel)),
  privatePhoto: of(VomoSystemMsgType.privatePhoto, unlessEmpty(PrivatePhotoMsgModel)),
  invitationNotice: of(VomoSystemMsgType.invitationNoticeMsg, unlessEmpty(InvitationNoticeMsgModel)),
  agentSendsInvite: of(VomoSystemMsgType.agentSendsInviteIMMsg, unlessEmpty(AgentSendsInviteIMMsgModel)),
  agentSendsVerificationCode: of(
    VomoSystemMsgType.agentSendsVerificationCodeIMMsg,
    unlessEmpty(AgentSendsVerificationCodeIMMsgModel),
  ),
}) {
  get timeText(): string {
    return formatString(this.timestamp)
  }

  /** Returns the text for the list of chats. */
  getLatestSystemMessage(): string {
    switch (this.type) {
      case VomoSystemMsgType.rewardPackSendIMMsg: {
        const { enTitle, arTitle, trTitle, idTitle } = this.rewardPack ?? {}
        return GlobalTextDecoration.toggle(arTitle, enTitle, { tr: trTitle, id: idTitle })
      }
      case VomoSystemMsgType.purseTransferAccounts: {
        const { title, titleAr, titleTr, titleId } = this.purseTransferAccounts ?? {}
        return GlobalTextDecoration.toggle(titleAr, title, { tr: titleTr, id: titleId })
      }
      case VomoSystemMsgType.transferAccounts: {
        const { titleEn, titleAr, titleTr, titleId } = this.transferAccounts ?? {}
        return GlobalTextDecoration.toggle(titleAr, titleEn, { tr: titleTr, id: titleId })
      }
      case VomoSystemMsgType.systemComplexIMMsg:
        return GlobalTextDecoration.toggleInfo(this.systemComplex?.titleMap)
      case VomoSystemMsgType.vip:
        return GlobalTextDecoration.toggleInfo(this.vip?.titleMap)
      case VomoSystemMsgType.inviteActiveMsg:
        return this.inviteFriend?.title ?? ''
      case VomoSystemMsgType.invitationNoticeMsg:
        return this.invitationNotice?.action ?? ''
      default:
        return tr('You have a new message')
    }
  }
}

/**
 * Returns the system message in a private message, or undefined if there is none. If it can't be read, the result has
 * the type `noParameters` and the original time.
 */
export function customMsgModel({ element, timestamp }: ImMessage): VomoSystemMsgModel | undefined {
  if (element.type !== 'custom' || !element.data) return
  try {
    const message = readJson(element.data)
    timestamp = or(int, timestamp).read(message.timestamp ?? null)
    const { type } = message
    return VomoSystemMsgModel.fromJson({ type, timestamp, [type]: readJson(text.read(message.payload)) })
  } catch {
    return new VomoSystemMsgModel({ type: VomoSystemMsgType.none, timestamp })
  }
}
