import { BaseUserInfo } from '../me/base_user_info'
import { enumOf, int, opt, record, text, type ValueOf } from '../record'
import { SendType } from '../room/room_screen'

export const ImCustomMessageType = enumOf('ImCustomMessageType', {
  shareRoom: 'shareRoom',
  shareParty: 'shareParty',
  textIMMsg: 'TextIMMsg',
  systemTextIMMsg: 'SystemTextIMMsg',
  titleImageTextLinkIMMsg: 'TitleImageTextLinkIMMsg',
  rewardPackSendIMMsg: 'RewardPackSendIMMsg',
  transferAccounts: 'transferAccounts',
  systemComplexIMMsg: 'SystemComplexIMMsg',
  systemSendGiftStore: 'SystemSendGiftStore',
  vip: 'Vip',
  invitationWhatUp: 'InvitationIMMsg',
  transferNoticeIMMsg: 'TransferNoticeIMMsg',
  channelSendsInviteIMMsg: 'ChannelSendsInviteIMMsg',
  agentSendsInviteIMMsg: 'AgentSendsInviteIMMsg',
  shareWhatsapp: 'shareWhatsapp',
  shareBanner: 'shareBanner',
  shareOfficial: 'shareOfficial',
})
export type ImCustomMessageType = ValueOf<typeof ImCustomMessageType>

export class ImCustomMessageModel extends record('ImCustomMessageModel', {
  type: ImCustomMessageType,
  payload: text,
  timestamp: int,
}) {}

export class SendGiftMsgModel extends record('SendGiftMsgModel', {
  targetUser: opt(BaseUserInfo),
  giftIcon: text,
  giftId: int,
  giftNum: int,
  comboTimes: int,
  sendType: SendType,
  isCombo: int,
  receivingGiftsPeople: opt(int),
}) {}
