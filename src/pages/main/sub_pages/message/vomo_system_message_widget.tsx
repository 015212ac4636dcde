import { formatString } from '#/extension/ex_date'
import { formatUSDString } from '#/extension/ex_int'
import { DigitalCurrency } from '#/model/common/digital_currency'
import type {
  AgentSendsInviteIMMsgModel,
  RewardPackModel,
  VipMsgModel,
  VomoInviteFriendModel,
  VomoPurseTransferAccountsModel,
  VomoSystemComplexModel,
} from '#/model/im/system_msg'
import { type VomoSystemMsgModel, VomoSystemMsgType } from '#/model/im/vomo_system_msg_model'
import { GlobalTextDecoration, trName } from '#/utils/global_text_decoration'
import { LinkHandle, linkOpener } from '#/utils/links/link_handle'
import { directionOf, tr } from '#/utils/translate'
import { AssetGenImage } from '#/widgets/asset_gen_image'
import { NetworkImageWidget } from '#/widgets/network_image'
import { VomoAvatarWidget } from '#/widgets/user/vomo_avatar'
import { VomoCountryWidget } from '#/widgets/user/vomo_country_widget'
import { VomoGenderIcon } from '#/widgets/user/vomo_gender_icon'
import { VomoCurrencyIcon } from '#/widgets/vomo_currency_icon'
import {
  GoodsGrid,
  GrantedThing,
  MessageFooter,
  MessageLine,
  MessageTitle,
  SystemMessageCard,
} from './system_message_card'
import {
  SystemMessageGamePartyEndWidget,
  SystemMessageGamePartyImgErrorWidget,
  SystemMessageGamePartyStarWidget,
} from './system_message_game_party_widgets'

/** Shows a message from a system account as a card. The content of the card depends on the type of the message. */
export function VomoSystemMessageWidget({ message }: { message: VomoSystemMsgModel }) {
  const { purseTransferAccounts, systemComplex, vip } = message
  return (
    <SystemMessageCard
      timeText={message.timeText}
      onTap={linkOpener((purseTransferAccounts ?? systemComplex ?? vip)?.linkUrl)}
    >
      <Body message={message} />
    </SystemMessageCard>
  )
}

function Body({ message }: { message: VomoSystemMsgModel }) {
  const { rewardPack, purseTransferAccounts, systemComplex, inviteFriend, vip } = message
  if (rewardPack) return <RewardPack {...rewardPack} />
  if (purseTransferAccounts) return <PurseTransfer {...purseTransferAccounts} />
  if (systemComplex) return <Complex message={systemComplex} />
  if (inviteFriend) return <InviteFriend message={inviteFriend} />
  if (vip) return <Vip {...vip} />
  if (message.type === VomoSystemMsgType.agentSendsInviteIMMsg) return <AgentInvitation {...message.agentSendsInvite} />
  if (message.type === VomoSystemMsgType.agentSendsVerificationCodeIMMsg)
    return (
      <>
        <MessageTitle className="text-center">{tr('Verification code')}</MessageTitle>
        <p className="text-center text-white sp-20">{message.agentSendsVerificationCode?.code}</p>
      </>
    )
  return null
}

const RewardPack = ({ arTitle, enTitle, list }: RewardPackModel) => (
  <>
    <MessageTitle className="text-center">{GlobalTextDecoration.toggle(arTitle, enTitle)}</MessageTitle>
    <GoodsGrid goods={list} />
  </>
)

function PurseTransfer({ digitalCurrency, num, uid, sendTime, pic, ...texts }: VomoPurseTransferAccountsModel) {
  const remark = GlobalTextDecoration.toggle(texts.remarkAr, texts.remark)
  return (
    <>
      <p className="wrap-anywhere text-center text-white/60 sp-13">
        {GlobalTextDecoration.toggle(texts.titleAr, texts.title)}
      </p>
      <p className="flex items-center justify-center gap-8 font-bold text-white sp-28">
        <VomoCurrencyIcon size={28} currency={digitalCurrency} />
        {digitalCurrency === DigitalCurrency.dollars ? formatUSDString(num) : num}
      </p>
      {uid > 0 && <MessageLine label={tr('User ID')}>{uid}</MessageLine>}
      <MessageLine label={tr('Time')}>
        <bdi dir="ltr">{formatString(sendTime)}</bdi>
      </MessageLine>
      {pic && <NetworkImageWidget src={pic} size={56} className="self-end rounded-w-8" />}
      {remark && <MessageLine label={tr('Directions')}>{remark}</MessageLine>}
    </>
  )
}

const parties = {
  1: SystemMessageGamePartyStarWidget,
  2: SystemMessageGamePartyStarWidget,
  3: SystemMessageGamePartyEndWidget,
  4: SystemMessageGamePartyImgErrorWidget,
} as const

function Complex({ message }: { message: VomoSystemComplexModel }) {
  const { picUrl, event, list, party } = message
  const title = trName(message.titleMap)
  const text = trName(message.textMap)
  const Party = party && parties[party.notifyEvent as keyof typeof parties]
  if (Party)
    return (
      <>
        <MessageTitle>{title}</MessageTitle>
        <Party party={party} />
      </>
    )
  return (
    <>
      {picUrl && <NetworkImageWidget src={picUrl} width={311} height={120} className="rounded-w-8" />}
      {title && <MessageTitle>{title}</MessageTitle>}
      {text && (
        <p dir={directionOf(text)} className="wrap-anywhere whitespace-pre-line text-white/60 sp-13">
          {text}
        </p>
      )}
      {!!list?.length && <GoodsGrid goods={list} />}
      {(picUrl || event === 1) && <MessageFooter>{tr('Details')}</MessageFooter>}
    </>
  )
}

function InviteFriend({ message: { title, text, userInfo } }: { message: VomoInviteFriendModel }) {
  const { avatar, gender, nick, countryCode, userNo } = userInfo
  return (
    <>
      <p className="border-white/10 border-b pb-12 text-white/60 sp-13">{title}</p>
      <div className="flex items-center gap-12">
        <span className="relative">
          <VomoAvatarWidget avatar={avatar} gender={gender} size={48} />
          <span className="absolute end-0 bottom-0">
            <VomoGenderIcon gender={gender} size={16} />
          </span>
        </span>
        <div className="min-w-0">
          <p className="flex items-center gap-8 font-semibold text-white sp-14">
            <bdi className="truncate">{nick}</bdi>
            <VomoCountryWidget countryCode={countryCode} />
          </p>
          <p className="text-white/50 sp-12">{tr('ID: {}', userNo ?? '')}</p>
        </div>
      </div>
      <p dir={directionOf(text)} className="wrap-anywhere text-white/80 sp-13">
        {text}
      </p>
    </>
  )
}

function Vip({ type, titleMap, textMap, propIcon, vipInfo, sendUserNo }: VipMsgModel) {
  const isPresent = type === 2 || type === 4
  return (
    <>
      <MessageTitle>{trName(titleMap)}</MessageTitle>
      <GrantedThing
        picture={type === 4 ? propIcon : vipInfo?.iconUrl}
        days={type === 2 ? vipInfo?.days : undefined}
        {...(isPresent ? { text: tr('Send from: {}', sendUserNo ?? 0) } : { html: trName(textMap) })}
        isRenewable={type === 1}
      />
    </>
  )
}

function AgentInvitation({ id, uid, ...invitation }: Partial<AgentSendsInviteIMMsgModel>) {
  const type = invitation.type ?? 1
  const channel = invitation.channel ?? 1
  const isAgent = type === 1
  return (
    <button
      className="flex flex-col items-center gap-12"
      onClick={() => LinkHandle.openInvitation({ id, type, channel, uid })}
    >
      <MessageTitle>{tr(isAgent ? 'Invite you to be an agent' : 'Invite you to be an host')}</MessageTitle>
      <span className="text-center text-white/60 sp-13">
        {channel === 2
          ? tr('Join with us [ID:{}] to earn more money.', uid ?? '')
          : tr('Join with us to earn more money.')}
        {'>>>'}
      </span>
      <AssetGenImage
        src={isAgent ? 'assets/images/chat_im_invite_agent.webp' : 'assets/images/chat_im_invite_host.webp'}
        className="h-84 w-full rounded-w-8 object-cover object-top"
      />
    </button>
  )
}
