import { router } from '#/router/app_router'
import {
  LanguagePageRoute,
  MeBlackListPageRoute,
  SettingAccountSecurityPageRoute,
  VomoVipSetMsgPageRoute,
} from '#/router/routes'
import { AuthenticationController } from '#/services/state_manager/authentication_controller'
import { deviceDataProvider } from '#/services/state_manager/device_data'
import { appDeviceProvider } from '#/services/state_manager/phone/runtime_info'
import { useWatch } from '#/state/use_state_object'
import { Logger } from '#/utils/logger/logger'
import { VomoUploadLog } from '#/utils/logger/vomo_upload_log'
import { tr, translation } from '#/utils/translate'
import { VomoSimpleLightTextButton } from '#/widgets/buttons/vomo_simple_light_text_button'
import { VomoGeneralDialog } from '#/widgets/dialogs/vomo_general_dialog'
import { VomoCommonBGView } from '#/widgets/vomo_common_bg_view'
import { VomoSimpleAppBar } from '#/widgets/vomo_simple_app_bar'
import { languageNames } from './language_names'
import { SettingElement, settingBlock } from './setting_element'

/** Main page of the settings, with the button to log out. */
export function VomoSettingPage() {
  const version = useWatch(appDeviceProvider()).value?.appVersion
  const canUploadLog = Logger.isEnabled && !deviceDataProvider().state?.isVersionAuditing
  return (
    <VomoCommonBGView>
      <VomoSimpleAppBar titleStr={tr('Setting')} />
      <div className="flex min-h-0 grow flex-col overflow-y-auto py-10">
        <nav className={settingBlock}>
          <SettingElement title={tr('Account Security')} onTap={() => router.push(SettingAccountSecurityPageRoute())} />
          <SettingElement title={tr('VIP')} onTap={() => router.push(VomoVipSetMsgPageRoute())} />
          <SettingElement title={tr('Black List')} onTap={() => router.push(MeBlackListPageRoute())} />
          {canUploadLog && <SettingElement title={tr('Upload Log')} onTap={VomoUploadLog.uploadLog} />}
          <SettingElement
            title={tr('Language')}
            value={languageNames[translation.state.language]}
            onTap={() => router.push(LanguagePageRoute())}
          />
        </nav>
        <VomoSimpleLightTextButton
          className={`mt-10 h-54 font-semibold text-[#ffab48] sp-16 ${settingBlock}`}
          onClick={confirmLogout}
        >
          {tr('Log Out')}
        </VomoSimpleLightTextButton>
        {version && <p className="mt-25 text-center text-white/60 sp-12">v{version}</p>}
      </div>
    </VomoCommonBGView>
  )
}

async function confirmLogout() {
  const isSure = await VomoGeneralDialog.ask({
    headline: tr('You will be logged out of this account and will need to log in again next time. Are you sure?'),
    buttonAxis: 'vertical',
    clickMaskDismiss: true,
  })
  if (isSure) void AuthenticationController.logout()
}
