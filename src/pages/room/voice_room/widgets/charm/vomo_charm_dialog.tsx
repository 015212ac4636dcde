import type { ReactNode } from 'react'
import { toAbbreviationString, UNKNOWN } from '#/extension/ex_int'
import type { AssetImage } from '#/gen/assets'
import { DigitalCurrency } from '#/model/common/digital_currency'
import type { CharmInfo, Contributor } from '#/model/gift/room_gift'
import type { BaseUserInfo } from '#/model/me/base_user_info'
import { overlay } from '#/overlay/overlay'
import { router } from '#/router/app_router'
import { MeHomePageRoute } from '#/router/routes'
import { digitalCurrencyControllerProvider } from '#/services/room_manager/mic_area/charm_status'
import { isMe } from '#/services/state_manager/authentication_state'
import { useWatch } from '#/state/use_state_object'
import { LinkHandle } from '#/utils/links/link_handle'
import { leftToRight, tr } from '#/utils/translate'
import { AssetGenImage } from '#/widgets/asset_gen_image'
import { VomoIconButton } from '#/widgets/buttons/vomo_icon_button'
import { showGiftPanel } from '#/widgets/gift_panel/show_gift_panel'
import { Loaded } from '#/widgets/list_view/loaded'
import { Outlines } from '#/widgets/list_view/outlines'
import { VomoEmptyDataWidget } from '#/widgets/list_view/vomo_empty_data_widget'
import { VomoAvatarWidget } from '#/widgets/user/vomo_avatar'
import { userCharmInfoProvider } from './user_charm_info'

interface Props {
  roomId: string
  user: BaseUserInfo
}

/** A sheet with the value of the gifts that a user received on a seat, and a ranking of the users who gave them. */
export const VomoCharmDialog = {
  show: (roomId: string, user: BaseUserInfo) =>
    overlay.show((close) => <CharmSheet roomId={roomId} user={user} close={close} />, {
      alignment: 'bottom',
      tag: 'CharmDialog',
      label: `${tr('Charm')}: ${user.nick}`,
    }),
}

function CharmSheet({ roomId, user, close }: Props & { close: () => void }) {
  const charm = userCharmInfoProvider(roomId, user.uid)
  const { value: info } = useWatch(charm)
  const give = () => {
    close()
    showGiftPanel({ roomId, uid: user.uid })
  }
  return (
    <div className="relative isolate flex h-524 max-h-full w-full flex-col items-center text-white">
      <div className="absolute inset-0 top-36 -z-1 rounded-t-w-24 bg-[#1b1512]" />
      <VomoAvatarWidget avatar={user.avatar} gender={user.gender} frame={user.avatarWidget} size={72} />
      {info?.rule && (
        <VomoIconButton
          icon="assets/images/ic_outline_rules.webp"
          label={tr('Rules')}
          className="absolute end-16 top-48 size-24"
          onClick={() => LinkHandle.openUrl(info.rule!)}
        />
      )}
      <p dir="auto" className="mt-16 max-w-240 truncate font-semibold sp-16">
        {user.nick}
      </p>
      <p className="mt-8 flex h-24 items-center gap-4 rounded-full bg-white/10 px-12 font-semibold sp-14">
        <Heart /> {toAbbreviationString(info?.charmValue)}
      </p>
      <p dir="ltr" className="mt-8 flex items-center gap-4 text-white/60 sp-12">
        1 <Currency /> = {info ? (info.ratio ?? 1) : UNKNOWN} <Heart />
      </p>
      <h2 className="relative z-1 mt-12 -mb-14 flex h-28 items-center rounded-full bg-linear-to-r from-[#e8573f] to-[#f08a3c] px-20 font-semibold sp-13">
        {tr('Top Supporter')}
      </h2>
      <div className="flex min-h-0 w-343 grow basis-0 flex-col overflow-y-auto rounded-t-w-16 bg-white/5 pt-20">
        <Loaded
          of={charm}
          part={({ contributors }) => contributors ?? []}
          loading={<Outlines height="h-64" />}
          empty={
            <VomoEmptyDataWidget text={tr('Send gifts to support')}>
              <GiveButton className="mt-16 w-143" onClick={give} />
            </VomoEmptyDataWidget>
          }
        >
          {(supporters) =>
            supporters.map((supporter, i) => <Supporter key={supporter.uid ?? i} rank={i + 1} of={supporter} />)
          }
        </Loaded>
      </div>
      {!!info?.contributors?.length && (
        <footer className="flex min-h-64 w-full shrink-0 items-center justify-between gap-12 bg-[#2a211c] px-16 pb-safe">
          <BottomHint info={info} />
          <GiveButton className="shrink-0 px-16" onClick={give} />
        </footer>
      )}
    </div>
  )
}

const Heart = () => <AssetGenImage src="assets/images/ic_charm_heart.webp" className="size-14" />

function Currency() {
  const isInDiamonds = useWatch(digitalCurrencyControllerProvider()) === DigitalCurrency.diamonds
  const icon = isInDiamonds ? 'assets/images/icon_me_diamond_new.webp' : 'assets/images/ic_others_coin.webp'
  return <AssetGenImage src={icon} className="size-16" />
}

const crowns: readonly AssetImage[] = [
  'assets/images/ic_charm_top1.webp',
  'assets/images/ic_charm_top2.webp',
  'assets/images/ic_charm_top3.webp',
]

function Supporter({ rank, of: { uid, avatar, nickName, charmValue } }: { rank: number; of: Contributor }) {
  const crown = crowns[rank - 1]
  const open = uid ? () => void router.push(MeHomePageRoute({ userUid: uid, isPopChat: true })) : undefined
  return (
    <div className="flex h-64 shrink-0 items-center gap-12 px-16">
      <span className="flex w-24 shrink-0 justify-center text-white/60 sp-14">
        {crown ? <AssetGenImage src={crown} alt={`${rank}`} className="size-24" /> : rank}
      </span>
      <VomoAvatarWidget avatar={avatar} size={40} alt={nickName ?? ''} {...(open && { onTap: open })} />
      <span dir="auto" className="min-w-0 max-w-160 grow truncate sp-14">
        {nickName}
      </span>
      <span className="ms-auto flex shrink-0 items-center gap-4 font-semibold sp-13">
        <Currency /> {toAbbreviationString(charmValue ?? 0)}
      </span>
    </div>
  )
}

/**
 * Tells the signed-in user that they are the top supporter, or how many coins they are behind. If they haven't given
 * anything, invites them to send gifts.
 */
function BottomHint({ info: { contributors, myContributor, ratio } }: { info: CharmInfo }) {
  const [first] = contributors ?? []
  const mine = myContributor ?? 0
  if (isMe(first?.uid)) return <Hint>{tr('You are the Top Supporter!')}</Hint>
  if (mine <= 0) return <p className="sp-13">{tr('Send gifts to support')}</p>
  const distance = Math.trunc(((first?.charmValue ?? 0) - mine) / (ratio || 1))
  return (
    <Hint>
      {tr('Distance to the Top 1')}{' '}
      <span className="inline-flex items-center gap-2 font-semibold">
        <AssetGenImage src="assets/images/ic_others_coin.webp" className="size-16" />
        {leftToRight(toAbbreviationString(distance))}
      </span>
    </Hint>
  )
}

const Hint = ({ children }: { children: ReactNode }) => (
  <p className="flex items-center gap-8 sp-13">
    <AssetGenImage src="assets/images/ic_charm_top1.webp" className="size-24 shrink-0" />
    <span>{children}</span>
  </p>
)

const GiveButton = ({ className, onClick }: { className: string; onClick: () => void }) => (
  <button
    className={`flex h-40 items-center justify-center gap-6 rounded-full bg-linear-to-r from-[#ff4f8b] to-[#ff8a3c] font-semibold active:brightness-90 sp-14 ${className}`}
    onClick={onClick}
  >
    <AssetGenImage src="assets/images/ic_user_info_send_gift.webp" className="size-20" />
    {tr('Send Gifts')}
  </button>
)
