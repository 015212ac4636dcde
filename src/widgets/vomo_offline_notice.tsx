import { hasNetworkProvider, isCutOff } from '#/services/state_manager/phone/has_network'
import { useWatch } from '#/state/use_state_object'
import { tr } from '#/utils/translate'

/** Tells under the title of every page that what it shows may be old. Short gaps pass without it. */
export function VomoOfflineNotice() {
  const hasNetwork = useWatch(hasNetworkProvider())
  const isConnected = !useWatch(isCutOff) && hasNetwork
  return isConnected ? null : (
    <div role="status" className="pointer-events-none absolute inset-x-0 top-56 flex justify-center pt-safe">
      <p className="mt-8 rounded-full bg-badge px-16 py-6 font-medium text-white shadow-lg transition duration-200 delay-2000 sp-12 starting:-translate-y-full starting:opacity-0">
        {tr('Network Interrupted.')}
      </p>
    </div>
  )
}
