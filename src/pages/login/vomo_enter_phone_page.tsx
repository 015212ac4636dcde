/*
 * Collects a country and a national phone number, then hands both to the controller, which looks
 * up the account and opens the next page. The country decides the dial code shown beside the input
 * and also how typed text is cleaned, because `nationalNumber` receives the area code. `isBind`
 * selects between signing in and binding.
 */
import { useState } from 'react'
import { countries } from '#/model/country/countries'
import { useWatch } from '#/state/use_state_object'
import { nationalNumber } from '#/utils/text/digits_in'
import { tr } from '#/utils/translate'
import { AssetGenImage } from '#/widgets/asset_gen_image'
import { VomoGoldButton } from '#/widgets/buttons/vomo_gold_button'
import { supportedCountryProvider } from '#/widgets/country_selector/country_popup_provider'
import { showCountryPopup } from '#/widgets/country_selector/vomo_country_popup'
import { VomoCountryWidget } from '#/widgets/user/vomo_country_widget'
import { doEnterPhone, doEnterPhoneBind } from './vomo_enter_phone_controller'
import { VomoLoginForm } from './vomo_login_form'

/**
 * `countryISOCode` is only the initial choice, since the popup can replace it. `isNeedPwd` is
 * passed on only when binding.
 */
interface Props {
  countryISOCode: string
  isBind: boolean
  isNeedPwd: boolean
}

/** Page to enter a phone number, either to sign in or to bind it to the account. */
export function VomoEnterPhonePage({ countryISOCode, isBind, isNeedPwd }: Props) {
  const [phone, setPhone] = useState('')
  const [country, setCountry] = useState(countryISOCode)
  useWatch(supportedCountryProvider()) // preloads the countries for the popup
  // A country that isn't in the list gives an empty dial code instead of an error. The button
  // shows the code as listed, while the controller gets it without the plus sign: "+966" becomes
  // "966", the form that `KEEP_ZERO` and `UserApi.hasUser` are given.
  const dialCode = countries.find(({ isoCode }) => isoCode === country)?.dialCode ?? ''
  const areaCode = dialCode.replaceAll('+', '')
  const submit = () =>
    isBind ? doEnterPhoneBind(areaCode, phone, country, isNeedPwd) : doEnterPhone(areaCode, phone, country)
  // The row stays left to right in right-to-left languages too, so that the dial code precedes the
  // number. Closing the popup without a choice keeps the current country. The button needs 7
  // characters: "555888" leaves it disabled, "5558888" enables it.
  return (
    <VomoLoginForm title={tr('Enter your phone number')} onSubmit={submit}>
      <div
        dir="ltr"
        className="mt-24 mb-32 flex h-48 shrink-0 items-center gap-12 rounded-w-30 bg-white/10 px-16 sp-16"
      >
        <button
          type="button"
          aria-label={`${tr('Select Region')} ${dialCode}`}
          className="flex shrink-0 items-center gap-8"
          onClick={async () => setCountry((await showCountryPopup())?.isoCode ?? country)}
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
          className="min-w-0 grow self-stretch bg-transparent outline-none placeholder:text-white/60"
          onChange={(event) => setPhone(nationalNumber(event.target.value, areaCode))}
        />
      </div>
      <VomoGoldButton disabled={phone.length < 7}>{tr('Next')}</VomoGoldButton>
    </VomoLoginForm>
  )
}
