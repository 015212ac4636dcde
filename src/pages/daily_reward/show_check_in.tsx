import { ask } from '#/services/actions'
import { VomoAnimationAlter } from '#/widgets/dialogs/vomo_animation_alter'
import { signUpInfoProvider } from './sign_up_provider'
import { showDailyTasks } from './vomo_sign_up_daily_tasks_alter'
import { VomoSignUpWiget } from './vomo_sign_up_widget'

/** Opens the daily check-in, or the daily tasks if the user has already checked in today. */
export async function openCheckIn(): Promise<void> {
  const info = await ask(signUpInfoProvider().fetchLatest())
  if (info?.signedToday) showDailyTasks()
  else if (info) void VomoAnimationAlter.show((close) => <VomoSignUpWiget close={close} />)
}
