import { useState } from 'react'
import type { CountryInfo } from '#/model/country/country_info'
import { Boundary } from '#/overlay/boundary'
import { useWatch } from '#/state/use_state_object'
import { GlobalTextDecoration } from '#/utils/global_text_decoration'
import { tr } from '#/utils/translate'
import { AssetGenImage } from '#/widgets/asset_gen_image'
import { VomoIconButton } from '#/widgets/buttons/vomo_icon_button'
import { VomoBottomSheetDialog } from '#/widgets/dialogs/vomo_bottom_sheet_dialog'
import { TabBar } from '#/widgets/tab_bar'
import { TabPager } from '#/widgets/tab_pager'
import { VomoCountryWidget } from '#/widgets/user/vomo_country_widget'
import { partyCountryDataLiProvider } from './party_country_data_li'
import { VomoPartyActivityWidget } from './vomo_party_activity_widget'
import { VomoPartyListWidget } from './vomo_party_list_widget'

/** One of the tabs: a country, or the hot rooms of all. */
type Tab = CountryInfo | 'hot'

/** The rooms, with a tab for each country. */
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
          onClick={async () => setIndex((await showCountrySelector(tabs, index)) ?? index)}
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

const nameOf = (tab: Tab) => (tab === 'hot' ? tr('Hot') : GlobalTextDecoration.toggle(tab.arName, tab.name))

const PartyCountryItem = ({ tab, flag = 'h-18 w-27 rounded-w-4' }: { tab: Tab; flag?: string }) => (
  <>
    {tab === 'hot' ? (
      <AssetGenImage src="assets/images/ic_others_fire.webp" className="size-14" />
    ) : (
      <VomoCountryWidget countryCode={tab.isoCode} className={flag} />
    )}
    <span className="line-clamp-2 text-start leading-tight">{nameOf(tab)}</span>
  </>
)

/** Lets the user choose among all tabs at once. */
const showCountrySelector = (tabs: readonly Tab[], index: number) =>
  VomoBottomSheetDialog.show<number>(
    (close) => (
      <div className="grid grid-cols-3 gap-x-10 gap-y-13 px-16 py-8">
        {tabs.map((tab, i) => (
          <button
            key={nameOf(tab)}
            aria-pressed={i === index}
            className="flex h-44 items-center justify-center gap-3 rounded-w-12 bg-white/10 px-4 sp-12 aria-pressed:bg-main-primary/30"
            onClick={() => close(i)}
          >
            <PartyCountryItem tab={tab} flag="h-12 w-18 rounded-w-4" />
          </button>
        ))}
      </div>
    ),
    tr('Countries'),
    'h-[60cqh]',
    { useAnimation: false },
  )
