import { overlay } from '../../overlay/overlay'
import { whenFree } from '../../utils/when_free'
import { signUpInfoProvider } from './sign_up_provider'
import { VomoAnimationAlter } from './vomo_animation_alter'
import { showDailyTasks } from './vomo_sign_up_daily_tasks_alter'
import { VomoSignUpWiget } from './vomo_sign_up_widget'

const show = () => VomoAnimationAlter.show((close) => <VomoSignUpWiget close={close} />)

/** After a tap: the check-in, or what is left to do after it. */
export async function openCheckIn(): Promise<void> {
  const { signedToday } = await overlay.loadingWhile(signUpInfoProvider().refresh())
  if (signedToday) showDailyTasks()
  else void show()
}

/** Offers the check-in of today by itself, when the user has time. Settles when he has closed it, or needs none. */
export async function showCheckIn(): Promise<void> {
  const { signedToday } = await signUpInfoProvider().refresh()
  if (signedToday) return
  await whenFree()
  await show()
}
