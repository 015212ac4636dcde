import type { Country } from '#/model/country/countries'
import { overlay } from '#/overlay/overlay'
import { tr } from '#/utils/translate'
import { VomoDialogIcon } from '#/widgets/dialogs/vomo_dialog_icon'
import { Loaded } from '#/widgets/list_view/loaded'
import { VomoCountryWidget } from '#/widgets/user/vomo_country_widget'
import { countryNameOf, supportedCountryProvider } from './country_popup_provider'

/** Lets the user choose a country. If the last attempt to load the countries has failed, they are requested again. */
export function showCountryPopup() {
  const countries = supportedCountryProvider()
  if (countries.state.error) countries.invalidate()
  return overlay.show<Country>(
    (close) => (
      <div className="mt-110 w-full self-stretch rounded-t-w-16 bg-white">
        <VomoCountryPopUp onTap={close} />
      </div>
    ),
    { alignment: 'bottom' },
  )
}

type OnTap = (country: Country) => void

/** Content of the country sheet: popular countries above, and a scrolling list of all countries below. */
function VomoCountryPopUp({ onTap }: { onTap: OnTap }) {
  return (
    <div className="flex size-full flex-col px-16 pb-26 text-black/90">
      <VomoDialogIcon />
      <h2 className="pt-11 pb-35 text-center font-semibold sp-16">{tr('Select Region')}</h2>
      <Loaded of={supportedCountryProvider()}>
        {(all) => {
          const nameOf = ({ isoCode }: Country) => countryNameOf(isoCode, all)
          return (
            <>
              <div className="grid max-h-1/2 shrink-0 grid-cols-4 gap-y-24 overflow-y-auto pb-24">
                {all.recommendedCountryList.map((country) => (
                  <VomoCountryTopItemPage
                    key={country.isoCode}
                    country={country}
                    name={nameOf(country)}
                    onTap={onTap}
                  />
                ))}
              </div>
              <div className="min-h-0 grow overflow-y-auto border-t border-black/5 pt-16">
                {[...all.supportedCountryMap].map(([letter, countries]) => (
                  <section key={letter}>
                    <h3 className="ps-8 text-black/20 sp-14">{letter}</h3>
                    {countries.map((country) => (
                      <VomoCountryItemPage
                        key={country.isoCode}
                        country={country}
                        name={nameOf(country)}
                        onTap={onTap}
                      />
                    ))}
                  </section>
                ))}
              </div>
            </>
          )
        }}
      </Loaded>
    </div>
  )
}

interface ItemProps {
  country: Country
  name: string
  onTap: OnTap
}

const VomoCountryTopItemPage = ({ country, name, onTap }: ItemProps) => (
  <button className="flex h-58 flex-col items-center justify-between" onClick={() => onTap(country)}>
    <VomoCountryWidget countryCode={country.isoCode} className="h-36 w-48 rounded-w-6" />
    <span className="max-w-full truncate text-black/60 sp-10">{name}</span>
  </button>
)

const VomoCountryItemPage = ({ country, name, onTap }: ItemProps) => (
  <button
    className="flex h-56 w-full items-center ps-8 pe-16 text-start sp-14 active:bg-black/5"
    onClick={() => onTap(country)}
  >
    <VomoCountryWidget countryCode={country.isoCode} className="h-24 w-32 rounded-w-4" />
    <span className="ms-6 me-auto w-190 truncate">{name}</span>
    <span dir="ltr" className="text-black/60">
      {country.dialCode}
    </span>
  </button>
)
