import { router } from '#/router/app_router'
import { SettingAccountSecurityPageRoute } from '#/router/routes'
import { useWatch } from '#/state/use_state_object'
import { tr } from '#/utils/translate'
import { AssetGenImage } from '#/widgets/asset_gen_image'
import { VomoIconButton } from '#/widgets/buttons/vomo_icon_button'
import { bindPhoneTipsControllerProvider } from './bind_phone_tips_controller'

/** Tip that the user should bind a phone number to protect their money. Renders nothing while it is hidden. */
export function BindPhoneTipsWidget() {
  const tips = bindPhoneTipsControllerProvider()
  if (!useWatch(tips)) return null
  return (
    <div role="status" className="absolute inset-x-0 bottom-64 p-10">
      <div className="relative flex items-center gap-8 rounded-w-14 bg-[#ffeceb] p-12 text-[#333]">
        <AssetGenImage src="assets/images/financial_guarantee_icon.webp" className="size-24" />
        <p className="line-clamp-2 grow font-semibold sp-11">{tr('For the safety of your funds, it is recommende')}</p>
        <button
          className="h-28 w-56 shrink-0 rounded-full bg-main-primary font-bold text-white sp-16"
          onClick={() => router.push(SettingAccountSecurityPageRoute())}
        >
          {tr('Go')}
        </button>
        <VomoIconButton
          icon="assets/images/icon_close.webp"
          label={tr('Close')}
          className="absolute! -end-4 -top-10 size-18"
          onClick={() => tips.hide()}
        />
      </div>
    </div>
  )
}
