import { act } from '#/services/deeds'
import { useWatch } from '#/state/use_state_object'
import { tr } from '#/utils/translate'
import { VomoAnimationAlter } from '#/widgets/dialogs/vomo_animation_alter'
import { signUpInfoProvider } from './sign_up_provider'
import { VomoAristocracyDailyWidget } from './vomo_aristocracy_daily_widget'
import { SignUpCardButton, VomoSignUpCard } from './vomo_sign_up_card'
import { VomoSignUpCheckInAlter } from './vomo_sign_up_check_in_alter'
import { SignUpDays } from './vomo_sign_up_item'

/** The seven days, and the button that checks in. */
export function VomoSignUpWiget({ close }: { close: () => void }) {
  const { value: info } = useWatch(signUpInfoProvider())
  return (
    <VomoSignUpCard
      picture="assets/images/sign_up_layer_bg.webp"
      className="h-558 pt-90"
      title={tr('Daily Check-in')}
      close={close}
    >
      <div className="mt-16 h-172 w-269">
        <SignUpDays info={info?.listModel} look="popUp" />
      </div>
      <div className="my-14">
        <VomoAristocracyDailyWidget inPopUp />
      </div>
      <SignUpCardButton onClick={() => checkIn(close)}>{tr('Check In')}</SignUpCardButton>
    </VomoSignUpCard>
  )
}

/** Checks in, and shows what that has brought. */
export async function checkIn(close?: () => void): Promise<void> {
  const { value: before } = signUpInfoProvider()
  const showRewards = () => {
    const { value: now } = signUpInfoProvider()
    const rewards = (now?.signedToday ? now : before)?.todayItem?.rewardVOs ?? []
    const bonus = before?.listModel?.aristocracySignInfo
    VomoAnimationAlter.show((close) => <VomoSignUpCheckInAlter rewards={rewards} bonus={bonus} close={close} />)
  }
  if (await act('check_in', () => signUpInfoProvider().signUp(), { next: showRewards })) close?.()
}
