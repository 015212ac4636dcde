import { useState } from 'react'
import { useWatch } from '#/state/use_state_object'
import { tr } from '#/utils/translate'
import { TabBar } from '#/widgets/tab_bar'
import { TabPager } from '#/widgets/tab_pager'
import { VomoCommonBGView } from '#/widgets/vomo_common_bg_view'
import { VomoSimpleAppBar } from '#/widgets/vomo_simple_app_bar'
import { gamePartyListProvider, PartyKind } from './game_party_list'
import { GamePartyNowPage } from './game_party_now_page'

/**
 * Page with two tabs: parties with a reminder, and parties that the user has created. If only the second tab has any,
 * it opens first.
 */
export function GamePartyMyPage() {
  const [chosen, setTab] = useState<number>()
  const reminded = useWatch(gamePartyListProvider(PartyKind.reminded)).value?.items
  const created = useWatch(gamePartyListProvider(PartyKind.created)).value?.items
  const tab = chosen ?? (reminded?.length === 0 && created?.length ? 1 : 0)
  return (
    <VomoCommonBGView>
      <VomoSimpleAppBar titleStr={tr('My Party')} />
      <TabBar
        tabs={[tr('Reminded'), tr('Created')]}
        index={tab}
        onIndexChange={setTab}
        className="mb-12 h-52"
        tabClassName="h-full grow basis-0 text-white/60 sp-14 aria-selected:font-semibold aria-selected:text-white/90 aria-selected:sp-16"
        mark="mb-6 h-3 w-15 rounded-full bg-linear-to-r from-white to-white/30"
      />
      <TabPager index={tab} onIndexChange={setTab}>
        <GamePartyNowPage type={PartyKind.reminded} />
        <GamePartyNowPage type={PartyKind.created} />
      </TabPager>
    </VomoCommonBGView>
  )
}
