import { act } from '#/services/actions'
import { tr } from '#/utils/translate'
import { VomoAnimationAlter } from '#/widgets/dialogs/vomo_animation_alter'
import { signUpInfoProvider } from './sign_up_provider'
import { SignUpCardButton, VomoSignUpCard } from './vomo_sign_up_card'
import { VomoSignUpCheckInAlter } from './vomo_sign_up_check_in_alter'
import { SignUpDays } from './vomo_sign_up_item'

/** Dialog with the seven days of the check-in and the button to check in. */
export function VomoSignUpWiget({ close }: { close: () => void }) {
  return (
    <VomoSignUpCard
      picture="assets/images/sign_up_layer_bg.webp"
      height={558}
      className="pt-82"
      title={tr('Daily Check-in')}
      note={tr('Sign in for 7 days to get a surprise')}
      close={close}
    >
      <div className="my-16 flex min-h-0 w-300 flex-col gap-8 overflow-y-auto">
        <SignUpDays />
      </div>
      <SignUpCardButton onClick={() => checkIn(close)}>{tr('Check In')}</SignUpCardButton>
    </VomoSignUpCard>
  )
}

/**
 * Checks in. After success, shows the rewards, calls `close`, and resolves when the user has closed the rewards. After
 * a failure, resolves at once.
 */
export async function checkIn(close?: () => void): Promise<void> {
  const { value: before } = signUpInfoProvider()
  let shown: Promise<unknown> | undefined
  const showRewards = () => {
    const { value: now } = signUpInfoProvider()
    const rewards = (now?.signedToday ? now : before)?.todayItem?.rewardVOs ?? []
    const bonus = before?.listModel?.aristocracySignInfo
    shown = VomoAnimationAlter.show((close) => <VomoSignUpCheckInAlter rewards={rewards} bonus={bonus} close={close} />)
  }
  if (await act('check_in', [], () => signUpInfoProvider().signUp(), { next: showRewards })) close?.()
  await shown
}
