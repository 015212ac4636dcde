import { hasNetworkProvider } from '#/services/state_manager/phone/has_network'
import { useWatch } from '#/state/use_state_object'

/** Whether there is a network. */
export const useHasNetwork = (): boolean => useWatch(hasNetworkProvider())
