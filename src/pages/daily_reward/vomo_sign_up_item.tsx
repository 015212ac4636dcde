import type { SignUpInfoListItemModel, SignUpInfoListModel, SignUpResourceModel } from '#/model/me/daily_reward'
import { tr } from '#/utils/translate'
import { AssetGenImage } from '#/widgets/asset_gen_image'
import { Carousel } from '#/widgets/carousel/carousel'
import { NetworkImageWidget } from '#/widgets/network_image'

/** The day that takes the place of two. */
const LAST = 7

const looks = {
  popUp: {
    size: 'h-82 w-60',
    lastSize: 'h-82 w-128',
    ground: 'assets/images/sign_up_layer_gift_item.webp',
    lastGround: 'assets/images/sign_up_layer_gift_item_long.webp',
    glow: 'assets/images/sign_up_layer_gift_item_light.webp',
    lastGlow: 'assets/images/sign_up_layer_gift_item_long_light.webp',
    badge: 'top-10 h-12 text-[#4a2400]',
    todayBadge: 'from-[#ff8800] to-[#ffd900]',
    dayBadge: 'from-[#00ffa1] to-[#eeff00]',
    reward: 'gap-8 pt-25',
    label: 'text-[#ffe9bd]',
  },
  page: {
    size: 'h-80 w-76',
    lastSize: 'h-80 w-160',
    ground: undefined,
    lastGround: undefined,
    glow: 'assets/images/sign_up_light.webp',
    lastGlow: 'assets/images/sign_up_light_long.webp',
    badge: 'top-0 h-16 text-white',
    todayBadge: 'from-[#ff5c12] to-[#ffa86d]',
    dayBadge: 'from-[#01a067] to-[#aaff76]',
    reward: 'gap-4 pt-16',
    label: 'text-white',
  },
} as const
type Look = (typeof looks)[keyof typeof looks]

interface DaysProps {
  info: SignUpInfoListModel | undefined
  look: keyof typeof looks
}

/** The days of a round. */
export const SignUpDays = ({ info, look }: DaysProps) => (
  <ol className="flex flex-wrap gap-8">
    {info?.signInfos?.map((day) => (
      <VomoSignUpItem key={day.dayIdx} day={day} look={looks[look]} />
    ))}
  </ol>
)

/** A day, with what it brings. */
function VomoSignUpItem({
  day: { dayIdx, signed, thisDay, rewardVOs },
  look,
}: {
  day: SignUpInfoListItemModel
  look: Look
}) {
  const isLast = dayIdx === LAST
  const rewards = (rewardVOs ?? []).map((reward, i) => (
    <Reward
      key={i}
      reward={reward}
      look={look}
      colour={signed ? 'text-[#4a2400]' : thisDay ? 'text-[#f8e147]' : look.label}
    />
  ))
  const ground = isLast ? look.lastGround : look.ground
  return (
    <li
      aria-current={thisDay ? 'date' : undefined}
      className={`relative isolate shrink-0 overflow-clip rounded-w-10 ${isLast ? look.lastSize : look.size} ${ground || thisDay ? '' : 'bg-white/10'}`}
    >
      {!thisDay && ground && <AssetGenImage src={ground} className="absolute inset-0 -z-1 size-full" />}
      {thisDay && !signed && (
        <AssetGenImage
          src={isLast ? look.lastGlow : look.glow}
          className="absolute inset-0 -z-1 size-full animate-[pulse_2.4s_ease-in-out_infinite]"
        />
      )}
      {isLast ? (
        <div className="flex justify-center gap-20">{rewards.slice(0, 2)}</div>
      ) : (
        <Carousel autoplay={signed ? undefined : 3000} duration={300}>
          {rewards}
        </Carousel>
      )}
      <span
        className={`absolute start-0 flex min-w-36 items-center justify-center rounded-ee-[calc(8*var(--w))] bg-linear-to-l px-4 font-semibold sp-8 ${look.badge} ${thisDay ? look.todayBadge : look.dayBadge}`}
      >
        {thisDay ? tr('Today') : `${tr('Day')} ${dayIdx}`}
      </span>
      {signed && (
        <span className="absolute inset-0 flex items-center justify-center rounded-w-10 bg-white/50">
          <AssetGenImage src="assets/images/ic_fill_complete.webp" alt={tr('Claimed')} className="size-32" />
        </span>
      )}
    </li>
  )
}

const Reward = ({ reward, look, colour }: { reward: SignUpResourceModel; look: Look; colour: string }) => (
  <span className={`flex flex-col items-center ${look.reward}`}>
    <NetworkImageWidget src={reward.prizeIcon} width={30} height={32} fit="contain" />
    <span className={`max-w-full truncate leading-none sp-10 ${colour}`}>{reward.label}</span>
  </span>
)
