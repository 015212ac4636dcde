import { envProvider } from '#/config/env'
import type { AssetImage } from '#/gen/assets'
import { isAgent, isHost } from '#/model/me/base_user_info'
import { router } from '#/router/app_router'
import { AristocracyPageRoute, VomoStorePageRoute } from '#/router/routes'
import { storeNewInfoProvider } from '#/services/payment/store_new_info'
import { appBannerProvider } from '#/services/state_manager/app_banner'
import { deviceDataProvider } from '#/services/state_manager/device_data'
import { myUserInfoProvider } from '#/services/state_manager/my_user_info'
import { userIsAgentCoinTransferProvider } from '#/services/state_manager/people/user_info'
import { useWatch } from '#/state/use_state_object'
import { LinkHandle, linkOpener } from '#/utils/links/link_handle'
import { tr } from '#/utils/translate'
import { AssetGenImage } from '#/widgets/asset_gen_image'
import { NetworkImageWidget } from '#/widgets/network_image'
import { bindPhoneTipsControllerProvider } from './bind_phone_tips/bind_phone_tips_controller'

interface Item {
  title: string
  /** Icon that ships with the application. For an icon from the server, set `networkIcon` instead. */
  icon?: AssetImage
  networkIcon?: string
  onTap?: (() => void) | undefined
  hasDot?: boolean
  isNew?: boolean
}

const TOOLS = 8

/**
 * Menu with links to the wallet, the store and so on. Some roles, such as agents and hosts, have additional links, and
 * the server can add more for everybody.
 */
export function MeFunctionMenuContent({ hasInvitationDot }: { hasInvitationDot: boolean }) {
  const user = useWatch(myUserInfoProvider()).value?.userBaseInfo
  const roleType = user?.roleType ?? 0
  const hasNewGoods = useWatch(storeNewInfoProvider()).value?.get(0) ?? false
  const isCoinAgent = useWatch(userIsAgentCoinTransferProvider(roleType)).value ?? false
  const tools = useWatch(appBannerProvider(TOOLS)).value?.list ?? []
  const { walletUrl, agentInviteUrl, agentUrl, bdUrl, walletAgentUrl } = envProvider().state
  const isAuditing = deviceDataProvider().state?.isVersionAuditing ?? false
  const opens = (address: string) => () => LinkHandle.openOwnPage(address)

  const items: (Item | false | null | undefined)[] = [
    {
      title: tr('Wallet'),
      icon: 'assets/images/ic_colorful_wallet.webp',
      onTap: async () => {
        await LinkHandle.openOwnPage(walletUrl)
        await bindPhoneTipsControllerProvider().check()
      },
    },
    {
      title: tr('Invite friends'),
      icon: 'assets/images/ic_colorful_invitefriend.webp',
      onTap: opens(agentInviteUrl),
      hasDot: hasInvitationDot,
    },
    {
      title: tr('Aristocracy'),
      icon: 'assets/images/ic_colorful_nobel.webp',
      onTap: () => router.push(AristocracyPageRoute()),
    },
    {
      title: tr('Store'),
      icon: 'assets/images/ic_colorful_store.webp',
      onTap: () => router.push(VomoStorePageRoute()),
      isNew: hasNewGoods,
    },
    !isAuditing &&
      (isAgent(roleType) || isHost(roleType)) && {
        title: tr('Agency'),
        icon: 'assets/images/ic_colorful_agent.webp',
        onTap: opens(agentUrl),
      },
    !isAuditing && user?.isBd && { title: tr('BD'), icon: 'assets/images/ic_colorful_bd.webp', onTap: opens(bdUrl) },
    !isAuditing &&
      (isCoinAgent || user?.isCoiner) && {
        title: tr('Sale Coin'),
        icon: 'assets/images/ic_colorful_salecoin.webp',
        onTap: opens(walletAgentUrl),
      },
    ...tools.map(({ name, pic, routeUrl }) => ({
      title: name ?? '',
      networkIcon: pic ?? '',
      onTap: linkOpener(routeUrl),
    })),
  ]
  return (
    <div className="mx-12 flex flex-wrap rounded-w-8 bg-black/30 px-12 py-6">
      {items.map((item, i) => item && <MeFunctionMenu key={`${i} ${item.title}`} {...item} />)}
    </div>
  )
}

const MeFunctionMenu = ({ title, icon, networkIcon, onTap, hasDot, isNew }: Item) => (
  <button className="flex w-1/4 flex-col items-center gap-6 py-8" onClick={onTap}>
    <span className="relative size-32">
      {icon ? <AssetGenImage src={icon} className="size-full" /> : <NetworkImageWidget src={networkIcon} size={32} />}
      {hasDot && <i className="absolute -end-2 -top-2 size-8 rounded-full bg-badge" />}
    </span>
    <span className="line-clamp-2 px-3 text-center leading-tight sp-12">{title}</span>
    {isNew && (
      <span className="absolute end-6 top-2 flex h-16 min-w-30 whitespace-nowrap px-4 items-center justify-center rounded-full bg-badge sp-10">
        {tr('New')}
      </span>
    )}
  </button>
)
