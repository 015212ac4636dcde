import { envProvider } from '#/config/env'
import { router } from '#/router/app_router'
import { BrowserPageRoute } from '#/router/routes'
import { ask } from '#/services/actions'
import { appDeviceProvider } from '#/services/state_manager/phone/runtime_info'
import { vomoAppVersionProvider } from '#/services/state_manager/vomo_app_version'
import { useWatch } from '#/state/use_state_object'
import { tr } from '#/utils/translate'
import { AssetGenImage } from '#/widgets/asset_gen_image'
import { VomoCommonBGView } from '#/widgets/vomo_common_bg_view'
import { VomoSimpleAppBar } from '#/widgets/vomo_simple_app_bar'
import { showCenterToast } from '#/widgets/vomo_toast'
import { SettingElement, settingBlock } from './setting_element'
import { VomoVersionPage } from './vomo_version_page'

/** Page with the version, the terms, the privacy policy, and a check for updates. */
export function VomoSetAboutUsPage() {
  const { userAgreementUrl, privacyPolicyUrl } = envProvider().state
  const open = (url: string) => router.push(BrowserPageRoute({ url }))
  return (
    <VomoCommonBGView>
      <VomoSimpleAppBar titleStr={tr('About Us')} />
      <div className="flex min-h-0 grow flex-col items-center overflow-y-auto pt-34">
        <AssetGenImage src="assets/images/appicon.webp" className="size-100 rounded-w-8" />
        <h2 className="font-semibold sp-29">Vomo</h2>
        <p className="h-18 text-white/60 sp-12">v{useWatch(appDeviceProvider()).value?.appVersion}</p>
        <nav className={`mt-24 self-stretch divide-y divide-white/10 ${settingBlock}`}>
          <SettingElement title={tr('Terms of Service')} onTap={() => open(userAgreementUrl)} />
          <SettingElement title={tr('Privacy Policy')} onTap={() => open(privacyPolicyUrl)} />
          <SettingElement title={tr('Check for update')} onTap={checkForUpdate} />
        </nav>
      </div>
    </VomoCommonBGView>
  )
}

async function checkForUpdate() {
  vomoAppVersionProvider.invalidate()
  const notice = await ask(vomoAppVersionProvider().future)
  if (notice?.needUpdate) VomoVersionPage.show(notice)
  else if (notice !== undefined) showCenterToast(tr('Already the latest version'))
}
