import { hasNetworkProvider, isCutOff } from '#/services/state_manager/phone/has_network'
import { useWatch } from '#/state/use_state_object'

/** True while the phone has a network, even if the server can't be reached. */
export const useHasNetwork = (): boolean => useWatch(hasNetworkProvider())

/**
 * True while the phone has a network and the server can be reached. Short interruptions of the server don't make it
 * false.
 */
export function useIsConnected(): boolean {
  const isSilent = useWatch(isCutOff)
  return useHasNetwork() && !isSilent
}
