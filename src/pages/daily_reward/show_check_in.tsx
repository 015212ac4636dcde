import { overlay } from '#/overlay/overlay'
import { tellFailure } from '#/utils/report_failure'
import { VomoAnimationAlter } from '#/widgets/dialogs/vomo_animation_alter'
import { signUpInfoProvider } from './sign_up_provider'
import { showDailyTasks } from './vomo_sign_up_daily_tasks_alter'
import { VomoSignUpWiget } from './vomo_sign_up_widget'

/** The check-in, or what is left to do after it. */
export async function openCheckIn(): Promise<void> {
  try {
    const { signedToday } = await overlay.loadingWhile(signUpInfoProvider().refresh())
    if (signedToday) showDailyTasks()
    else void VomoAnimationAlter.show((close) => <VomoSignUpWiget close={close} />)
  } catch (error) {
    tellFailure(error)
  }
}
