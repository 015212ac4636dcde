import type { CountryInfo } from '#/model/country/country_info'
import { GlobalTextDecoration } from '#/utils/global_text_decoration'
import { tr } from '#/utils/translate'
import { AssetGenImage } from '#/widgets/asset_gen_image'
import { VomoCountryWidget } from '#/widgets/user/vomo_country_widget'

/** Tab of the room list: a country, or the hot rooms of all countries. */
export type Tab = CountryInfo | 'hot'

export const nameOf = (tab: Tab) => (tab === 'hot' ? tr('Hot') : GlobalTextDecoration.toggle(tab.arName, tab.name))

export const PartyCountryItem = ({ tab, flag = 'h-18 w-27 rounded-w-4' }: { tab: Tab; flag?: string }) => (
  <>
    {tab === 'hot' ? (
      <AssetGenImage src="assets/images/ic_others_fire.webp" className="size-14" />
    ) : (
      <VomoCountryWidget countryCode={tab.isoCode} className={flag} />
    )}
    <span className="line-clamp-2 text-start leading-tight">{nameOf(tab)}</span>
  </>
)
