import type { SignUpInfoListItemModel, SignUpResourceModel } from '#/model/me/daily_reward'
import { tr } from '#/utils/translate'
import { AssetGenImage } from '#/widgets/asset_gen_image'
import { Carousel } from '#/widgets/carousel/carousel'
import { Loaded } from '#/widgets/list_view/loaded'
import { NetworkImageWidget } from '#/widgets/network_image'
import { signUpInfoProvider } from './sign_up_provider'
import { VomoAristocracyDailyWidget } from './vomo_aristocracy_daily_widget'

/** Number of the day with the main prize. */
const LAST = 7

/** The seven days of the check-in with their rewards, and the extra reward for users with a noble title. */
export const SignUpDays = () => (
  <Loaded of={signUpInfoProvider()} part={({ listModel }) => listModel}>
    {({ signInfos, aristocracySignInfo }) => (
      <>
        <ol className="grid grid-cols-4 gap-8">
          {signInfos?.map((day) =>
            day.dayIdx === LAST ? <MainPrize key={LAST} day={day} /> : <VomoSignUpItem key={day.dayIdx} day={day} />,
          )}
        </ol>
        <VomoAristocracyDailyWidget reward={aristocracySignInfo ?? null} />
      </>
    )}
  </Loaded>
)

interface DayProps {
  day: SignUpInfoListItemModel
}

const nameOf = ({ thisDay, dayIdx }: SignUpInfoListItemModel) => (thisDay ? tr('Today') : tr('Day {}', dayIdx))
const current = (isToday: boolean) => (isToday ? ('date' as const) : undefined)

/** A day of the check-in with its rewards. */
function VomoSignUpItem({ day }: DayProps) {
  const { signed, thisDay, rewardVOs } = day
  const isDue = thisDay && !signed
  return (
    <li
      aria-current={current(thisDay)}
      className={`relative isolate flex h-82 min-w-0 flex-col items-center overflow-clip rounded-w-10 pt-6 ${signed ? 'bg-black/25' : isDue ? '' : 'bg-white/10'}`}
    >
      {isDue && (
        <AssetGenImage
          src="assets/images/sign_up_light.webp"
          className="absolute inset-0 -z-1 size-full animate-[pulse_2.4s_ease-in-out_infinite]"
        />
      )}
      <span className={`font-semibold sp-11 ${isDue ? 'text-gold-light' : 'text-white/80'}`}>{nameOf(day)}</span>
      <div className="w-full grow">
        <Carousel autoplay={signed ? undefined : 3000} duration={300}>
          {rewardVOs?.map((reward, i) => (
            <Reward key={i} reward={reward} isSigned={signed} />
          ))}
        </Carousel>
      </div>
    </li>
  )
}

/** The last day of the check-in, with the main prize. */
function MainPrize({ day }: DayProps) {
  const { signed, thisDay, rewardVOs } = day
  return (
    <li
      aria-current={current(thisDay)}
      className="relative isolate col-span-2 flex h-82 flex-col items-center overflow-clip rounded-w-10 bg-linear-to-r from-[#7a3b12] via-[#c9771f] to-[#f2b544] pt-6 rtl:bg-linear-to-l"
    >
      <i className="absolute end-0 top-1/2 -z-1 size-180 translate-x-1/4 -translate-y-1/2 bg-[repeating-conic-gradient(#fff4_0_8deg,transparent_0_20deg)] mask-radial-from-0% mask-radial-to-70% motion-safe:animate-[spin_24s_linear_infinite] rtl:-translate-x-1/4" />
      <span className="self-start ps-14 font-bold text-white text-shadow-sm sp-11">{nameOf(day)}</span>
      <div className="flex w-full items-center justify-evenly">
        <AssetGenImage src="assets/images/sign_up_chest.webp" className="size-48 shrink-0" />
        {rewardVOs?.slice(0, 2).map((reward, i) => (
          <Reward key={i} reward={reward} isSigned={signed} isMainPrize />
        ))}
      </div>
    </li>
  )
}

interface RewardProps {
  reward: SignUpResourceModel
  isSigned: boolean
  isMainPrize?: boolean
}

const Reward = ({ reward, isSigned, isMainPrize }: RewardProps) => (
  <span className="relative flex min-w-0 flex-col items-center gap-2 px-2">
    <span className={isSigned ? 'opacity-40' : ''}>
      <NetworkImageWidget src={reward.prizeIcon} size={36} fit="contain" />
    </span>
    <span
      className={`max-w-full truncate font-semibold leading-tight sp-11 ${isMainPrize ? 'text-[#3d1a00]' : isSigned ? 'text-white/70' : 'text-[#ffe9bd]'}`}
    >
      {reward.label}
    </span>
    {isSigned && (
      <AssetGenImage src="assets/images/ic_fill_complete.webp" alt={tr('Claimed')} className="absolute top-8 size-24" />
    )}
  </span>
)
