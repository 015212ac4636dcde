import { useEffect, useState } from 'react'
import { envProvider } from '#/config/env'
import { device } from '#/platform/device'
import { tr } from '#/utils/translate'
import { AssetGenImage } from '#/widgets/asset_gen_image'
import { copyText } from '#/widgets/copy_text'
import { VomoCommonBGView } from '#/widgets/vomo_common_bg_view'
import { VomoSimpleAppBar } from '#/widgets/vomo_simple_app_bar'

/** Shows the version of the application and the e-mail address of the support. A tap copies the address. */
export function AboutPage() {
  const [version, setVersion] = useState('')
  useEffect(() => void device.packageInfo().then((info) => setVersion(info.version)), [])
  const mail = envProvider().state.supportMail
  return (
    <VomoCommonBGView>
      <VomoSimpleAppBar titleStr={tr('About Us')} />
      <div className="flex grow flex-col items-center pt-50 pb-[calc(30*var(--w)+env(safe-area-inset-bottom))]">
        <AssetGenImage src="assets/images/default_header.webp" className="size-80 rounded-full" />
        <h2 className="pt-10 sp-18">Vomo</h2>
        <p className="pt-5 text-white/60 sp-12">{version}</p>
        <button
          className="mt-16 flex h-56 w-343 items-center gap-8 rounded-w-12 bg-[#33201e] px-16 sp-15"
          onClick={() => copyText(mail)}
        >
          <span className="me-auto">{tr('E-mail')}</span>
          <bdi className="truncate">{mail}</bdi>
          <AssetGenImage src="assets/images/icon_morearrow.webp" className="size-12 shrink-0" matchTextDirection />
        </button>
        <p dir="ltr" className="mt-auto text-white/60 sp-12">
          © {new Date().getFullYear()} Vomo
        </p>
      </div>
    </VomoCommonBGView>
  )
}
