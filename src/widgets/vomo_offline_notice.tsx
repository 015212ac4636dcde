import { tr } from '#/utils/translate'
import { useIsConnected } from './use_has_network'

/**
 * Notice above the title of every page that its content may be out of date. It appears after 2 seconds without a
 * connection, so that short interruptions don't show it.
 */
export function VomoOfflineNotice() {
  return useIsConnected() ? null : (
    <div role="status" className="pointer-events-none absolute inset-x-0 top-0 flex justify-center pt-safe">
      <p className="mt-1 rounded-full bg-badge px-12 py-2 font-medium leading-none text-white shadow-lg transition duration-200 delay-2000 sp-11 starting:-translate-y-full starting:opacity-0">
        {tr('Network Interrupted.')}
      </p>
    </div>
  )
}
