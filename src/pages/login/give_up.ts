import { overlay } from '../../overlay/overlay'
import { AuthenticationController } from '../../services/state_manager/authentication_controller'
import { tr } from '../../utils/translate'

/** Turns away from a sign-in that has begun but isn't complete. */
export const giveUp = () => void overlay.loadingWhile(AuthenticationController.logout(), tr('Loading...'))
