import { useState } from 'react'
import { deviceDataProvider } from '#/services/state_manager/device_data'
import { myUserInfoProvider } from '#/services/state_manager/my_user_info'
import { useWatch } from '#/state/use_state_object'
import { tr } from '#/utils/translate'
import { AssetGenImage } from '#/widgets/asset_gen_image'
import { VomoBackButton } from '#/widgets/buttons/vomo_back_button'
import { TabBar } from '#/widgets/tab_bar'
import { TabPager } from '#/widgets/tab_pager'
import { VomoCommonBGView } from '#/widgets/vomo_common_bg_view'
import { VomoMeCoinsPage } from './vomo_me_coins_page'
import { VomoMeDiamondsPage } from './vomo_me_diamonds_page'
import { VomoMeGoldenPage } from './vomo_me_golden_page'

const DIAMONDS = 1

/**
 * Returns the tabs of the wallet. Only coin dealers have one for gold tickets. While an app store reviews this version,
 * there is only the one for coins. If the application starts on this page, both become known after the first render.
 */
function useTabs() {
  const isAuditing = useWatch(deviceDataProvider(), (settings) => settings?.isVersionAuditing)
  const isDealer = useWatch(myUserInfoProvider(), ({ value }) => value?.userBaseInfo.isCoinDealer)
  const all = [
    { title: tr('Coins'), page: <VomoMeCoinsPage key="coins" /> },
    { title: tr('Diamonds'), page: <VomoMeDiamondsPage key="diamonds" /> },
    { title: tr('Gold Ticket'), page: <VomoMeGoldenPage key="tickets" /> },
  ]
  return all.slice(0, isAuditing ? 1 : isDealer ? 3 : 2)
}

/** Wallet page, with a tab for each currency. */
export function VomoMeWalletPage({ initialIndex }: { initialIndex: number }) {
  const tabs = useTabs()
  const [chosen, choose] = useState(initialIndex)
  const index = tabs[chosen] ? chosen : 0
  return (
    <VomoCommonBGView>
      <AssetGenImage
        src={`assets/images/wallet_top_bg_${index === DIAMONDS ? 'diamonds' : 'coins'}.webp`}
        className="absolute inset-x-0 top-0 w-full"
        matchTextDirection
      />
      <header className="relative shrink-0 pt-safe">
        <div className="grid h-56 grid-cols-[1fr_auto_1fr] items-center px-10">
          <VomoBackButton />
          <TabBar
            tabs={tabs.map(({ title }) => title)}
            index={index}
            onIndexChange={choose}
            className="h-31 rounded-full bg-black/50"
            tabClassName="h-full min-w-84 px-12 text-white/65 sp-13 aria-selected:font-semibold aria-selected:text-on-gold"
            mark="size-full rounded-full bg-golden"
          />
        </div>
      </header>
      <div className="relative flex min-h-0 grow flex-col">
        <TabPager index={index} onIndexChange={choose}>
          {tabs.map((tab) => tab.page)}
        </TabPager>
      </div>
    </VomoCommonBGView>
  )
}
