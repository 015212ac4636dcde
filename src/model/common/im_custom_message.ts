import { enumOf, int, record, text, type ValueOf } from '#/model/record'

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
}) {
  /** Creates a message with the current time. `content` becomes the payload. */
  static of(type: ImCustomMessageType, content: object): ImCustomMessageModel {
    return new ImCustomMessageModel({ type, payload: JSON.stringify(content), timestamp: Date.now() })
  }
}
