import { hasNetworkProvider, isCutOff } from '#/services/state_manager/phone/has_network'
import { useWatch } from '#/state/use_state_object'

/** Whether there is a network. */
export const useHasNetwork = (): boolean => useWatch(hasNetworkProvider())

/** The same, and whether anything comes from the server. */
export function useIsConnected(): boolean {
  const isSilent = useWatch(isCutOff)
  return useHasNetwork() && !isSilent
}
