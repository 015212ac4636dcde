import { router } from '#/router/app_router'
import { GameMyPartyPageRoute } from '#/router/routes'
import { tr } from '#/utils/translate'
import { AssetGenImage } from '#/widgets/asset_gen_image'
import { TabBar } from '#/widgets/tab_bar'
import { TabPager } from '#/widgets/tab_pager'
import { PartyKind } from './game_party_list'
import { GamePartyNowPage } from './game_party_now_page'

export const PartyTab = { now: 0, new: 1 } as const

interface Props {
  tab: number
  onTabChange: (tab: number) => void
}

/** Tabs with the running and the upcoming parties. */
export function VomoGamePartyPage({ tab, onTabChange }: Props) {
  return (
    <>
      <div className="flex h-46 shrink-0 items-center justify-between px-16">
        <TabBar
          tabs={[tr('Now'), tr('New')]}
          index={tab}
          onIndexChange={onTabChange}
          tabClassName="flex h-34 min-w-64 items-center justify-center px-16 text-white/60 sp-13 aria-selected:font-medium aria-selected:text-white"
          mark="mb-5 h-24 w-full rounded-w-12 bg-linear-to-b from-[#ff4d4d] to-[#8321bd]"
        />
        <button
          className="reach flex items-center text-white/60 sp-12"
          onClick={() => router.push(GameMyPartyPageRoute())}
        >
          {tr('Mine')}
          <AssetGenImage src="assets/images/icon_morearrow.webp" matchTextDirection className="size-12" />
        </button>
      </div>
      <TabPager index={tab} onIndexChange={onTabChange}>
        <GamePartyNowPage type={PartyKind.now} />
        <GamePartyNowPage type={PartyKind.new} />
      </TabPager>
    </>
  )
}
