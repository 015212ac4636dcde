import { useEffect } from 'react'
import { envProvider } from '#/config/env'
import { formatNumberToThousands, UNKNOWN } from '#/extension/ex_int'
import type { AssetImage } from '#/gen/assets'
import type { BaseUserInfo } from '#/model/me/base_user_info'
import { router } from '#/router/app_router'
import {
  AboutUsPageRoute,
  BadgePageRoute,
  BrowserPageRoute,
  DailyRewardPageRoute,
  MeBackPackPageRoute,
  MeEditPageRoute,
  MeHomePageRoute,
  VomoSettingPageRoute,
  VomoVipPageRoute,
} from '#/router/routes'
import { meWallerDataProvider } from '#/services/payment/me_waller_data'
import { storeNewInfoProvider } from '#/services/payment/store_new_info'
import { deviceDataProvider } from '#/services/state_manager/device_data'
import { myUserInfoProvider } from '#/services/state_manager/my_user_info'
import { tabIndexProvider } from '#/services/state_manager/tab_index'
import { useListen, useWatch } from '#/state/use_state_object'
import { LinkHandle } from '#/utils/links/link_handle'
import { tr } from '#/utils/translate'
import { importWhenIdle, preloadPage } from '#/utils/wait'
import { AssetGenImage } from '#/widgets/asset_gen_image'
import { VomoIconButton } from '#/widgets/buttons/vomo_icon_button'
import { VomoNetworkImage } from '#/widgets/network_image'
import { tap } from '#/widgets/tap'
import { VomoAvatarWidget } from '#/widgets/user/vomo_avatar'
import { VomoCertificatesWidget } from '#/widgets/user/vomo_certificates_widget'
import { VomoCountryWidget } from '#/widgets/user/vomo_country_widget'
import { VomoGenderIcon } from '#/widgets/user/vomo_gender_icon'
import { VomoNikeTextWidget } from '#/widgets/user/vomo_nike_text_widget'
import { VomoUserIdWidget } from '#/widgets/user/vomo_user_id_widget'
import { VomoUserTagsWidget } from '#/widgets/user/vomo_user_tags_widget'
import { myBadgeListStateProvider } from './badge/badge_lists'
import { BindPhoneTipsWidget } from './bind_phone_tips/bind_phone_tips_widget'
import { inviteFriendsDataProvider } from './invite_friends/invite_friends_data'
import { MeFunctionMenuContent } from './me_function_menu'
import { RelationCounts } from './relation_counts'

const ME = 4

/** Tab of the main page with the signed-in user's name, balance and VIP level, and with links to their other pages. */
export function VomoMePage() {
  const me = useWatch(myUserInfoProvider()).value
  const invitation = useWatch(inviteFriendsDataProvider()).value
  useListen(tabIndexProvider(), (tab) => {
    if (tab !== ME) return
    meWallerDataProvider().refresh()
    storeNewInfoProvider().invalidate()
  })
  useEffect(() => preloadPage(MeBackPackPageRoute), []) // most pages that open from here are in the same file
  const isAuditing = deviceDataProvider().state?.isVersionAuditing ?? false
  return (
    <div className="relative flex size-full flex-col">
      <AssetGenImage src="assets/images/common_header_bg.webp" className="absolute inset-0 size-full" />
      <AssetGenImage src="assets/images/me_header_bg.webp" className="absolute inset-x-0 top-0 w-full" />
      <TitleBar isAuditing={isAuditing} />
      <div className="relative flex min-h-0 grow flex-col gap-12 overflow-y-auto pb-134 *:shrink-0">
        <UserCard user={me?.userBaseInfo} />
        <RelationCounts
          of={me}
          canOpen={!isAuditing}
          className="px-12"
          columnClassName="flex-col-reverse gap-2 sp-18"
        />
        <div>
          <VipCard level={me?.userBaseInfo.userLevel} />
          <MeFunctionMenuContent hasInvitationDot={(invitation?.secondInvitationEndTime ?? 0) > 0} />
        </div>
        <Entries uid={me?.userBaseInfo.uid ?? 0} />
      </div>
      <BindPhoneTipsWidget />
    </div>
  )
}

function TitleBar({ isAuditing }: { isAuditing: boolean }) {
  const purse = useWatch(meWallerDataProvider()).value
  const { walletUrl } = envProvider().state
  const pill = (label: string, icon: AssetImage, amount: number | null | undefined, tab?: string) => (
    <button
      className="flex h-28 shrink-0 items-center gap-6 rounded-full bg-[#5c1a10]/50 px-8 font-semibold sp-12"
      onClick={() => LinkHandle.openOwnPage(walletUrl, tab ? { tab } : {})}
    >
      <AssetGenImage src={icon} alt={label} className="size-20" />
      <bdi>{formatNumberToThousands(amount)}</bdi>
      <AssetGenImage src="assets/images/ic_aristocracy_arrow.webp" className="size-11" matchTextDirection />
    </button>
  )
  return (
    <header className="relative shrink-0 pt-safe">
      <div className="flex h-56 items-center gap-12 px-12">
        <div className="flex min-w-0 grow gap-8 overflow-x-auto">
          {pill(tr('Coins'), 'assets/images/icon_me_coin_new.webp', purse?.coin)}
          {!isAuditing && pill(tr('Diamonds'), 'assets/images/icon_me_diamond_new.webp', purse?.diamond, '1')}
        </div>
        <VomoIconButton
          icon="assets/images/icon_edit.webp"
          label={tr('Edit Profile')}
          className="size-24"
          matchTextDirection
          onClick={() => router.push(MeEditPageRoute())}
        />
        <VomoIconButton
          icon="assets/images/icon_setting.webp"
          label={tr('Setting')}
          className="size-24"
          onClick={() => router.push(VomoSettingPageRoute())}
        />
      </div>
    </header>
  )
}

function UserCard({ user }: { user: BaseUserInfo | undefined }) {
  const open = () => {
    if (!user) return
    myBadgeListStateProvider(user.uid).invalidate()
    void router.push(MeHomePageRoute({ userUid: user.uid, isPopChat: false }))
  }
  return (
    <section className="flex min-h-108 items-center gap-20 px-16 pt-12">
      <VomoAvatarWidget
        avatar={user?.avatar}
        gender={user?.gender}
        frame={user?.avatarWidget}
        frameScale={1.4}
        size={76}
        alt={user?.nick ?? ''}
        onTap={open}
      />
      <div className="flex min-w-0 grow flex-col items-start gap-6">
        {user && (
          <>
            <h1 className="flex max-w-full items-center gap-6 font-semibold sp-18">
              <VomoNikeTextWidget colors={user.userLevel?.vipColor} className="max-w-160 truncate">
                {user.nick}
              </VomoNikeTextWidget>
              <VomoGenderIcon gender={user.gender} size={16} />
              <VomoCountryWidget countryCode={user.countryCode} className="h-16 w-24 rounded-w-4" />
            </h1>
            <VomoCertificatesWidget user={user} />
            <VomoUserIdWidget id={user.userNo} hasPrettyNo={user.hasPrettyNo} showCopy className="sp-14" />
          </>
        )}
        <VomoUserTagsWidget user={user} isOwn />
      </div>
    </section>
  )
}

function VipCard({ level }: { level: BaseUserInfo['userLevel'] | undefined }) {
  const vipLevel = level?.vipLevel ?? 0
  const open = () => router.push(VomoVipPageRoute())
  useEffect(() => {
    void importWhenIdle(() => import('./prepare_ranks')).then(({ prepareRanks }) => prepareRanks(level))
  }, [level])
  return (
    <div {...tap(open)} className="mx-12 flex h-86 items-center gap-12 overflow-clip rounded-t-w-12 px-16">
      <AssetGenImage src="assets/images/bg_vip_card.webp" className="absolute inset-0 size-full object-cover" />
      {vipLevel > 0 ? (
        <VomoNetworkImage src={level?.vipIcon} height={28} fit="contain" className="relative" />
      ) : (
        <AssetGenImage src="assets/images/ic_vip.webp" className="relative size-56" />
      )}
      <p className="relative line-clamp-2 min-w-0 max-w-160 grow bg-linear-to-r from-gold-light to-gold bg-clip-text font-medium text-transparent sp-14">
        {vipLevel > 0 ? tr('VIP {}', vipLevel) : tr('Enjoy distinguished privileges')}
      </p>
      <span className="relative ms-auto flex h-32 shrink-0 items-center rounded-full bg-golden px-16 font-semibold text-on-gold sp-12">
        {level?.vipNextLevel === -1 ? tr('Max') : vipLevel > 0 ? tr('Upgrade') : tr('Purchase')}
      </span>
    </div>
  )
}

function Entries({ uid }: { uid: number }) {
  const badges = useWatch(uid ? myBadgeListStateProvider(uid) : undefined)?.value?.length ?? UNKNOWN
  const { userLevelUrl, userAgreementUrl, privacyPolicyUrl } = envProvider().state
  const entry = (icon: AssetImage, title: string, onTap: () => void) => (
    <button className="flex h-52 items-center gap-12 px-12 text-start sp-14" onClick={onTap}>
      <AssetGenImage src={icon} className="size-30" />
      <span className="min-w-0 grow truncate">{title}</span>
      <AssetGenImage src="assets/images/icon_morearrow.webp" className="size-24" matchTextDirection />
    </button>
  )
  return (
    <nav className="mx-12 flex flex-col rounded-w-8 bg-black/30 py-6">
      {entry('assets/images/icon_backpack.webp', tr('Backpack'), () => router.push(MeBackPackPageRoute()))}
      {entry('assets/images/ic_honor.png', tr('Honor({})', badges), () => router.push(BadgePageRoute()))}
      {entry('assets/images/icon_class.webp', tr('Level'), () => LinkHandle.openOwnPage(userLevelUrl))}
      {entry('assets/images/ic_outline_dailyreward.webp', tr('Daily Reward'), () => router.go(DailyRewardPageRoute()))}
      {entry('assets/images/ic_outline_terms.webp', tr('Terms of use'), () =>
        router.push(BrowserPageRoute({ url: userAgreementUrl })),
      )}
      {entry('assets/images/ic_outline_policy.webp', tr('Privacy Policy'), () =>
        router.push(BrowserPageRoute({ url: privacyPolicyUrl })),
      )}
      {entry('assets/images/icon_phone.webp', tr('About Us'), () => router.push(AboutUsPageRoute()))}
    </nav>
  )
}
