import { useWatch } from '#/state/use_state_object'
import { tr } from '#/utils/translate'
import { VomoIconButton } from '#/widgets/buttons/vomo_icon_button'
import { PopIn } from '#/widgets/dialogs/vomo_animation_alter'
import { openCheckIn } from './show_check_in'
import { signUpInfoProvider } from './sign_up_provider'

/**
 * Floating button on the home page. Opens the check-in, or the daily tasks if the user has already checked in today.
 */
export function SignUpButton() {
  const isSigned = useWatch(signUpInfoProvider()).value?.signedToday
  return (
    <PopIn className="absolute right-10 bottom-64">
      <VomoIconButton
        icon={isSigned ? 'assets/images/sign_up_head_box_v2.webp' : 'assets/images/sign_up_check_v2.webp'}
        label={isSigned ? tr('Daily Tasks') : tr('Daily Check-in')}
        className="size-80"
        onClick={openCheckIn}
      />
    </PopIn>
  )
}
