/*
 * Offers Google and phone sign-in above a checkbox for agreeing to the terms. The page holds no
 * state of its own: the checkbox shows the value of the login controller, and taps go back to that
 * controller, which asks for agreement before it runs either method. While the user reads the
 * page, it loads the default country and the code of the pages that can follow, which shortens the
 * wait after a tap.
 */
import { useEffect } from 'react'
import type { AssetImage } from '#/gen/assets'
import { useBackGuard } from '#/overlay/back_guard'
import { router } from '#/router/app_router'
import {
  BrowserPageRoute,
  EnterCodePageRoute,
  EnterPasswordPageRoute,
  EnterPhonePageRoute,
  PerfectInfoPageRoute,
} from '#/router/routes'
import { useWatch } from '#/state/use_state_object'
import { tr } from '#/utils/translate'
import { AssetGenImage } from '#/widgets/asset_gen_image'
import { VomoIconButton } from '#/widgets/buttons/vomo_icon_button'
import { vomoLoginPageControllerProvider } from './vomo_login_page_controller'
import { VomoPrivacyLinks } from './vomo_privacy_links'

/**
 * An empty handler for the back guard: it takes no action when called. Being defined outside the
 * component, it stays the same function across renders.
 */
const ignoreBackKey = () => {}
/**
 * Pages that sign-in can lead to. Their code is loaded in advance, so a page added to the flow
 * belongs here too.
 */
const nextPages = [EnterPhonePageRoute, EnterPasswordPageRoute, EnterCodePageRoute, PerfectInfoPageRoute]

/** Page on which the user chooses how to sign in. */
export function VomoLoginPage() {
  const controller = vomoLoginPageControllerProvider()
  // The value is undefined until the stored choice has been read, and the box is shown unticked
  // for that time.
  const isAgreed = useWatch(controller).value ?? false
  useBackGuard(ignoreBackKey)
  // Runs once after the first render. The controller memoizes the country request, so
  // `signWithPhone` can use the result of this one. A failed import is swallowed because it is
  // only a preload and would otherwise surface as an unhandled rejection.
  useEffect(() => {
    controller.countryInfo()
    for (const { load } of nextPages) load().catch(() => {}) // opening the page retries the import
  }, [])
  // The logo's top margin is 73% of the container height minus 443 units, kept between 8 units and
  // 8.7% of the height. If a unit is 1px, a height of 640px gives 467.2 - 443 = 24.2px, and 600px
  // gives -4.8, which is raised to 8px. The 73% matches the vertical position of the background
  // image, so change both together.
  return (
    <div className="relative flex size-full flex-col items-center bg-page pt-safe">
      <AssetGenImage
        src="assets/images/bg_login_page.webp"
        className="absolute inset-0 size-full object-cover object-[50%_73%]"
      />
      {/* On short screens, the faces in the background are higher. The logo moves up with them, so that they never touch. */}
      <AssetGenImage
        src="assets/images/appicon.webp"
        alt="Vomo"
        className="relative mt-[clamp(8*var(--w),73cqh-443*var(--w),8.7cqh)] size-78 rounded-w-24"
      />
      <div className="relative mt-auto flex flex-col items-center pb-safe">
        <VomoLoginButton
          icon="assets/images/ic_account_google.webp"
          label={tr('Sign in with Google')}
          onTap={() => controller.signWithGoogle()}
        />
        <div className="flex items-center gap-12 py-8 font-bold text-white sp-14">
          <i className="h-1 w-110 bg-white/30" />
          {tr('OR')}
          <i className="h-1 w-110 bg-white/30" />
        </div>
        <button
          aria-label={tr('Phone Number')}
          className="mt-16 flex size-56 items-center justify-center rounded-full bg-[#ffd24d]"
          onClick={() => controller.signWithPhone()}
        >
          <AssetGenImage src="assets/images/icon_phone_login.webp" className="size-30" />
        </button>
        <VomoPrivacyPage isAgreed={isAgreed} onTap={() => controller.onPrivacyTap()} />
      </div>
    </div>
  )
}

interface ButtonProps {
  icon: AssetImage
  label: string
  onTap: () => void
}

const VomoLoginButton = ({ icon, label, onTap }: ButtonProps) => (
  <button className="mb-16 h-56 w-315 rounded-full bg-white/92 p-4 text-[#211915]" onClick={onTap}>
    <span className="flex size-full items-center rounded-full border border-black/10 ps-24 pe-48">
      <AssetGenImage src={icon} className="size-24" />
      <span className="grow truncate text-center font-extrabold sp-16">{label}</span>
    </span>
  </button>
)

/**
 * The checkbox is controlled: a tap only calls `onTap`, and the icon changes once the controller
 * has stored the new choice. The links lie outside the button, so opening one doesn't toggle the
 * agreement.
 */
const VomoPrivacyPage = ({ isAgreed, onTap }: { isAgreed: boolean; onTap: () => void }) => (
  <div className="my-32 flex gap-8">
    <VomoIconButton
      icon={isAgreed ? 'assets/images/login_chek.webp' : 'assets/images/login_unchek.webp'}
      label={tr('Please read and agree')}
      role="checkbox"
      aria-checked={isAgreed}
      className="size-24"
      onClick={onTap}
    />
    <p className="w-280 font-bold leading-normal text-white sp-14">
      <VomoPrivacyLinks
        text="Logging in means you agree to the {} and {}"
        terms="Terms of use"
        onTap={(url) => void router.push(BrowserPageRoute({ url }))}
      />
    </p>
  </div>
)
