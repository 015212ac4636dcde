/*
 * Gathers the picture, gender, country, nickname, birthday and invite code of a new account and
 * submits them to `completeInfo`. The fields live in local state until then, so leaving the page
 * loses them. An invite code stored earlier on the device is filled in after the first render and
 * locked. Only the nickname and the birthday are required; the gender may stay unchosen and the
 * picture may stay empty.
 */
import { type ReactNode, useEffect, useState } from 'react'
import { formatDate } from '#/extension/ex_date'
import type { AssetImage } from '#/gen/assets'
import { useDoubleTapToExit } from '#/pages/main/use_double_tap_to_exit'
import { AuthenticationController } from '#/services/state_manager/authentication_controller'
import { useWatch } from '#/state/use_state_object'
import { isAnimated } from '#/utils/files/is_animated'
import { SpUtil } from '#/utils/sp_util'
import { DAY } from '#/utils/time'
import { tr } from '#/utils/translate'
import { AssetGenImage } from '#/widgets/asset_gen_image'
import { VomoIconButton } from '#/widgets/buttons/vomo_icon_button'
import { countryNameOf, supportedCountryProvider } from '#/widgets/country_selector/country_popup_provider'
import { showCountryPopup } from '#/widgets/country_selector/vomo_country_popup'
import { pickBirthday } from '#/widgets/page_custom_date_picker/vomo_date_picker'
import { ChosenPicture } from '#/widgets/pictures/chosen_picture'
import { pickPicture } from '#/widgets/pictures/picture_picker'
import { VomoCountryWidget } from '#/widgets/user/vomo_country_widget'
import { VomoSimpleAppBar } from '#/widgets/vomo_simple_app_bar'
import { showCenterToast } from '#/widgets/vomo_toast'
import { completeInfo } from './vomo_login_perfect_controller'

/**
 * `row` has no background, because the gender buttons choose theirs by selection. `field` adds the
 * fixed one for the other rows.
 */
const row = 'flex h-48 shrink-0 items-center rounded-w-12 px-16 font-medium sp-16'
const field = `${row} bg-white/10`
/**
 * Indexed by `gender`, so the order must stay: 0 for no choice, 1 for male, 2 for female.
 */
const portraits = [
  'assets/images/default_header.webp',
  'assets/images/default_header_male.webp',
  'assets/images/default_header_female.webp',
] as const

/** Form for the profile of a new account. */
export function VomoLoginPerfectInfoPage({ countryISOCode }: { countryISOCode: string }) {
  const [picture, setPicture] = useState<File | null>(null)
  const [gender, setGender] = useState<0 | 1 | 2>(0)
  // The prop only sets the initial country; the popup replaces it later. Upper case gives the
  // initial code one uniform spelling, so "sa" becomes "SA".
  const [code, setCode] = useState(countryISOCode.toUpperCase())
  const [nick, setNick] = useState('')
  const [birthday, setBirthday] = useState<Date>()
  const [inviteCode, setInviteCode] = useState('')
  const [isInvited, setInvited] = useState(false)
  // Watching the provider renders the page again when the list of countries arrives, so the name
  // can follow. Until then, the list passed here may be undefined.
  const countryName = countryNameOf(code, useWatch(supportedCountryProvider()).value)
  // Serves as the button's text, as the submitted value and as the test for a missing birthday. 9
  // March 2001 gives "2001-03-09"; no choice gives an empty string, which keeps the Finish button
  // disabled.
  const birth = birthday ? formatDate(birthday, 'yyyy-MM-dd') : ''
  // The `code` inside the callback is the invite code and hides the country `code` of the
  // component. An empty result leaves the field editable, whereas a stored code makes it
  // read-only. `completeInfo` removes the stored code after success.
  useEffect(() => {
    void SpUtil.getString('invitation_code', '').then((code) => {
      setInviteCode(code)
      setInvited(code !== '')
    })
  }, [])

  useDoubleTapToExit() // a single press of the back key must not discard the form

  // Three results are told apart: a file replaces the picture, `undefined` leaves it alone, and
  // `null` clears it so that the portrait for the gender returns. An animated file is refused with
  // a message, and the earlier picture stays.
  const choosePicture = async () => {
    const chosen = await pickPicture()
    if (chosen && (await isAnimated(chosen))) showCenterToast(tr('VIP1 or higher can set GIF avatar'))
    else if (chosen !== undefined) setPicture(chosen)
  }
  // The picker opens at the birthday chosen before, or else 6575 days ago, which is about 18 years
  // (6575 / 365.25 = 18.0). Closing it without a choice keeps the current birthday.
  const chooseBirthday = async () => {
    const chosen = await pickBirthday(birthday ?? new Date(Date.now() - 6575 * DAY))
    if (chosen) setBirthday(chosen)
  }
  // A tap on the selected gender clears it: with 1 selected, tapping 1 gives 0 and the neutral
  // portrait, while tapping 2 gives 2. `type="button"` is needed because a button in a form
  // submits it by default.
  const genderButton = (value: 1 | 2, icon: AssetImage, label: string) => (
    <button
      type="button"
      aria-pressed={gender === value}
      className={`${row} grow basis-0 justify-center gap-8 ${gender === value ? 'border border-[#12a454] bg-[#7fe0a8]/25' : 'bg-white/10'}`}
      onClick={() => setGender(gender === value ? 0 : value)}
    >
      <AssetGenImage src={icon} className="size-20" />
      {label}
    </button>
  )

  // The back button in the bar logs out, since the user is already signed in to the unfinished
  // account. The Finish button has no type and therefore submits the form. While it is disabled,
  // the Enter key in an input doesn't submit either, so an empty nickname or birthday can't reach
  // `completeInfo`.
  return (
    <div className="relative flex size-full flex-col bg-page text-white">
      <AssetGenImage src="assets/images/common_header_bg.webp" className="absolute inset-0 size-full" />
      <VomoSimpleAppBar noNeedBg onPressed={AuthenticationController.logout} />
      <form
        className="relative flex min-h-0 grow flex-col gap-12 overflow-y-auto px-24 pb-24"
        onSubmit={(event) => {
          // Without this, the browser would submit the form itself and reload the page, losing
          // what was entered.
          event.preventDefault()
          // Here `code` is the country. The picture travels separately from the profile because it
          // must be uploaded before its path can be saved as the avatar.
          void completeInfo({ nick, gender, birth, code, inviteCode }, picture)
        }}
      >
        <div className="relative mx-auto mb-4 size-140 shrink-0">
          <Picture file={picture} fallback={portraits[gender]} />
          <VomoIconButton
            icon="assets/images/ic_edit_photo.webp"
            label={tr('Profile Photo')}
            className="absolute end-0 bottom-0 size-36"
            onClick={choosePicture}
          />
        </div>
        <div className="flex gap-12">
          {genderButton(1, 'assets/images/ic_male.webp', tr('Male'))}
          {genderButton(2, 'assets/images/ic_female.webp', tr('Female'))}
        </div>
        <button
          type="button"
          aria-label={`${tr('Select Region')} ${countryName}`}
          className={`${field} gap-8`}
          onClick={async () => setCode((await showCountryPopup())?.isoCode ?? code)}
        >
          <VomoCountryWidget countryCode={code} className="h-20 w-30 rounded-w-4" />
          <span className="grow truncate text-start">{countryName}</span>
          <AssetGenImage src="assets/images/ic_outline_morearrow.webp" className="size-16" matchTextDirection />
        </button>
        <Note>{tr('Gender and country cannot be changed once selected.')}</Note>
        <input
          value={nick}
          dir="auto"
          autoComplete="nickname"
          placeholder={tr('Nick name')}
          className={`${field} outline-none placeholder:text-white/60`}
          onChange={(event) => setNick(event.target.value)}
        />
        <button
          type="button"
          aria-label={`${tr('Birthday')} ${birth}`}
          className={`${field} ${birth ? '' : 'text-white/60'}`}
          onClick={chooseBirthday}
        >
          {birth || tr('Birthday')}
        </button>
        <input
          value={inviteCode}
          readOnly={isInvited}
          maxLength={50}
          placeholder={tr('Invitation code')}
          className={`${field} outline-none placeholder:text-white/60`}
          onChange={(event) => setInviteCode(event.target.value)}
        />
        <Note>{tr("If you don't have an invitation code, you don't need to fill it in")}</Note>
        <button
          disabled={!nick || !birth}
          className="mt-auto h-56 shrink-0 rounded-full bg-main-deep font-semibold sp-16 disabled:bg-main-deep/20 disabled:text-white/60"
        >
          {tr('Finish')}
        </button>
      </form>
    </div>
  )
}

const Note = ({ children }: { children: ReactNode }) => <p className="shrink-0 px-4 text-white sp-12">{children}</p>

/**
 * A chosen file takes precedence over the portrait, so changing the gender afterwards doesn't
 * alter the picture shown.
 */
const Picture = ({ file, fallback }: { file: File | null; fallback: AssetImage }) =>
  file ? (
    <ChosenPicture file={file} className="size-full rounded-full" />
  ) : (
    <AssetGenImage src={fallback} className="size-full rounded-full object-cover" />
  )
