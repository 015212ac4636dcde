import { useState } from 'react'
import { countries } from '../../model/country/countries'
import { useWatch } from '../../state/use_state_object'
import { tr } from '../../utils/translate'
import { AssetGenImage } from '../../widgets/asset_gen_image'
import { supportedCountryProvider } from '../../widgets/country_selector/country_popup_provider'
import { showCountryPopup } from '../../widgets/country_selector/vomo_country_popup'
import { VomoCommonBGView } from '../../widgets/vomo_common_bg_view'
import { VomoCountryWidget } from '../../widgets/vomo_country_widget'
import { VomoGoldButton } from '../../widgets/vomo_gold_button'
import { VomoSimpleAppBar } from '../../widgets/vomo_simple_app_bar'
import { doEnterPhone } from './vomo_enter_phone_controller'

interface Props {
  countryISOCode: string
  isBind: boolean
  isNeedPwd: boolean
}

/** Takes the phone number to sign in with. */
export function VomoEnterPhonePage({ countryISOCode }: Props) {
  const [phone, setPhone] = useState('')
  const [country, setCountry] = useState(countryISOCode)
  useWatch(supportedCountryProvider())
  const dialCode = countries.find(({ isoCode }) => isoCode === country)?.dialCode ?? ''
  const chooseCountry = async () => setCountry((await showCountryPopup())?.isoCode ?? country)
  return (
    <VomoCommonBGView>
      <VomoSimpleAppBar />
      <form
        className="flex flex-col px-16 pt-16"
        onSubmit={(event) => {
          event.preventDefault()
          void doEnterPhone(dialCode.replaceAll('+', ''), phone, country)
        }}
      >
        <h1 className="font-semibold sp-20">{tr('Enter your phone number')}</h1>
        <div dir="ltr" className="mt-24 mb-32 flex h-48 items-center rounded-w-30 bg-white/10 px-16 sp-16">
          <button
            type="button"
            aria-label={`${tr('Select Region')} ${dialCode}`}
            className="flex items-center gap-8"
            onClick={chooseCountry}
          >
            <VomoCountryWidget countryCode={country} className="h-18 w-24 rounded-w-4" />
            {dialCode}
            <AssetGenImage src="assets/images/login_input_select.webp" className="size-12" />
          </button>
          <input
            value={phone}
            inputMode="numeric"
            autoComplete="tel-national"
            placeholder={tr('Phone Number')}
            className="ms-12 min-w-0 grow bg-transparent outline-none placeholder:text-white/40"
            onChange={(event) => setPhone(event.target.value.replace(/\D/g, '').slice(0, 12))}
          />
        </div>
        <VomoGoldButton disabled={phone.length < 7}>{tr('Next')}</VomoGoldButton>
      </form>
    </VomoCommonBGView>
  )
}
