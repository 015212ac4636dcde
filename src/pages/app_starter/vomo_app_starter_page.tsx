import { hasNetworkProvider } from '../../services/state_manager/has_network'
import { useWatch } from '../../state/use_state_object'
import { tr } from '../../utils/translate'
import { AssetGenImage } from '../../widgets/asset_gen_image'
import { appStarterProvider } from './vomo_app_starter_provider'

/** The start picture, while the application finds out where to go. Without a network it waits for one. */
export function VomoAppStarterPage() {
  const hasNetwork = useWatch(hasNetworkProvider())
  const start = useWatch(hasNetwork ? appStarterProvider() : undefined)
  const hasFailed = start?.error !== undefined && !start.isLoading
  return (
    <div
      className="flex size-full flex-col items-center bg-[#1c120c] bg-cover bg-center pb-40 text-white"
      style={{ backgroundImage: 'url(assets/images/app_starter/bg.webp)' }}
    >
      <AssetGenImage src="assets/images/app_starter/logo.webp" alt="Vomo" className="mt-136 size-110" />
      {(!hasNetwork || hasFailed) && (
        <div role="status" className="mt-auto flex flex-col items-center gap-20 px-32 pb-safe text-center sp-14">
          {tr(hasNetwork ? 'Network abnormality, please try again later' : 'Waiting for the network')}
          {hasNetwork && (
            <button
              className="h-40 min-w-157 rounded-w-20 bg-main-primary px-16 font-medium sp-16"
              onClick={() => appStarterProvider().invalidate()}
            >
              {tr('reconnect')}
            </button>
          )}
        </div>
      )}
    </div>
  )
}
