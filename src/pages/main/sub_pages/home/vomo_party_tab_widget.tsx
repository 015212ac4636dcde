import { useState } from 'react'
import { Boundary } from '#/overlay/boundary'
import { useWatch } from '#/state/use_state_object'
import { tr } from '#/utils/translate'
import { VomoIconButton } from '#/widgets/buttons/vomo_icon_button'
import { TabBar } from '#/widgets/tab_bar'
import { TabPager } from '#/widgets/tab_pager'
import { partyCountryDataLiProvider } from './party_country_data_li'
import { nameOf, PartyCountryItem, type Tab } from './party_country_item'
import { VomoPartyActivityWidget } from './vomo_party_activity_widget'
import { VomoPartyListWidget } from './vomo_party_list_widget'

/**
 * Lists of rooms: a tab for the hot rooms of all countries, and one for each country. Above the tabs are the rooms in
 * which friends are.
 */
export function VomoPartyTabWidget() {
  const { value: countries = [] } = useWatch(partyCountryDataLiProvider())
  const [index, setIndex] = useState(0)
  const tabs: readonly Tab[] = ['hot', ...countries]
  return (
    <>
      <Boundary>
        <VomoPartyActivityWidget />
      </Boundary>
      <div className="flex h-46 shrink-0 items-center gap-4 px-16">
        <div className="min-w-0 grow mask-r-from-95% rtl:mask-r-from-100% rtl:mask-l-from-95%">
          <TabBar
            tabs={tabs.map((tab) => <PartyCountryItem key={nameOf(tab)} tab={tab} />)}
            index={index}
            onIndexChange={setIndex}
            tabClassName="flex h-34 items-center gap-3 px-8 sp-13"
            mark="mb-5 h-24 w-full rounded-w-12 bg-linear-to-b from-[#ff4d4d] to-[#8321bd]"
          />
        </div>
        <VomoIconButton
          icon="assets/images/ic_outline_menu.webp"
          label={tr('Countries')}
          className="size-18"
          onClick={async () => {
            const { showCountrySelector } = await import('./show_country_selector')
            setIndex((await showCountrySelector(tabs, index)) ?? index)
          }}
        />
      </div>
      <TabPager index={index} onIndexChange={setIndex}>
        {tabs.map((tab) => (
          <VomoPartyListWidget key={nameOf(tab)} country={tab === 'hot' ? null : tab.isoCode} />
        ))}
      </TabPager>
    </>
  )
}
