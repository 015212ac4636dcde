import { tr } from '#/utils/translate'
import { useIsConnected } from './use_has_network'

/** Tells under the title of every page that what it shows may be old. Short gaps pass without it. */
export function VomoOfflineNotice() {
  return useIsConnected() ? null : (
    <div role="status" className="pointer-events-none absolute inset-x-0 top-56 flex justify-center pt-safe">
      <p className="mt-8 rounded-full bg-badge px-16 py-6 font-medium text-white shadow-lg transition duration-200 delay-2000 sp-12 starting:-translate-y-full starting:opacity-0">
        {tr('Network Interrupted.')}
      </p>
    </div>
  )
}
