import type { AristocracySignInfoModel, SignUpResourceModel } from '#/model/me/daily_reward'
import { tr } from '#/utils/translate'
import { AssetGenImage } from '#/widgets/asset_gen_image'
import { NetworkImageWidget } from '#/widgets/network_image'
import { FlyingCoins } from './flying_coins'
import { isRewardPage } from './is_reward_page'
import { SignUpCardButton, VomoSignUpCard } from './vomo_sign_up_card'
import { showDailyTasks } from './vomo_sign_up_daily_tasks_alter'

interface Props {
  rewards: readonly SignUpResourceModel[]
  bonus: AristocracySignInfoModel | null | undefined
  close: () => void
}

/** Dialog with the rewards of a check-in. */
export const VomoSignUpCheckInAlter = ({ rewards, bonus, close }: Props) => (
  <VomoSignUpCard
    picture="assets/images/sign_up_checkin_bg.webp"
    height={342}
    className="px-20 pt-72"
    title={tr('Daily Check-in')}
    note={tr('Sign in for 7 days to get a surprise')}
    close={close}
  >
    <ul className="my-20 flex min-h-90 w-full flex-wrap justify-center gap-x-24 gap-y-12 overflow-y-auto">
      {bonus?.isIncluded && <VomoSignUpItemIcon label={`x${bonus.rewardVOs.amount}`} />}
      {rewards.map((reward, i) => (
        <VomoSignUpItemIcon key={i} icon={reward.prizeIcon} label={reward.label} />
      ))}
    </ul>
    <SignUpCardButton
      onClick={() => {
        close()
        if (!isRewardPage()) showDailyTasks()
      }}
    >
      {tr('OK')}
    </SignUpCardButton>
    <FlyingCoins />
  </VomoSignUpCard>
)

/** A reward. Without an `icon`, it is the extra reward for users with a noble title. */
const VomoSignUpItemIcon = ({ icon, label }: { icon?: string; label: string }) => (
  <li className="relative flex flex-col items-center gap-4">
    {icon === undefined ? (
      <>
        <AssetGenImage src="assets/images/sign_up_noble_coins.webp" className="size-72" />
        <span className="absolute start-40 top-0 rounded-full bg-golden px-6 text-on-gold sp-10">
          {tr('Aristocracy')}
        </span>
      </>
    ) : (
      <NetworkImageWidget src={icon} size={72} fit="contain" />
    )}
    <span className="truncate font-bold text-gold-light sp-18">{label}</span>
  </li>
)
