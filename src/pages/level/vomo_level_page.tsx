import { useState } from 'react'
import { tr } from '#/utils/translate'
import { VomoBackButton } from '#/widgets/buttons/vomo_back_button'
import { TabBar } from '#/widgets/tab_bar'
import { TabPager } from '#/widgets/tab_pager'
import { VomoCommonBGView } from '#/widgets/vomo_common_bg_view'
import type { LevelKind } from './level_data'
import { VomoLevelTab } from './vomo_level_tab'

const kinds: readonly LevelKind[] = ['wealth', 'charm', 'active']

/** Tabs with the user's wealth, charm and active level. */
export function VomoLevelPage({ initialIndex }: { initialIndex: number }) {
  const [index, setIndex] = useState(kinds[initialIndex] ? initialIndex : 0)
  return (
    <VomoCommonBGView>
      <header className="absolute inset-x-0 top-0 z-1 flex items-center ps-10 pt-safe">
        <VomoBackButton />
        <div className="min-w-0 grow">
          <TabBar
            tabs={[tr('Wealth Level'), tr('Charm Level'), tr('Active Level')]}
            index={index}
            onIndexChange={setIndex}
            className="h-56"
            tabClassName="h-full px-6 text-white/80 sp-13 aria-selected:font-semibold aria-selected:text-[#ffc33d] aria-selected:sp-15"
            mark="mb-8 h-3 w-15 rounded-full bg-[#ffc33d]"
          />
        </div>
      </header>
      <TabPager index={index} onIndexChange={setIndex}>
        {kinds.map((kind) => (
          <VomoLevelTab key={kind} kind={kind} />
        ))}
      </TabPager>
    </VomoCommonBGView>
  )
}
