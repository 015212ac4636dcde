import type { AssetImage } from '#/gen/assets'
import type { RankTopStyle } from '#/services/api/common_api'
import { units } from '#/styles/units'
import { AssetGenImage } from '#/widgets/asset_gen_image'
import { VomoAvatarWidget } from '#/widgets/user/vomo_avatar'
import { VomoCountryWidget } from '#/widgets/user/vomo_country_widget'
import { VomoGenderIcon } from '#/widgets/user/vomo_gender_icon'
import { VomoNikeTextWidget } from '#/widgets/user/vomo_nike_text_widget'
import { VomoNormalTagWidget } from '#/widgets/user/vomo_normal_tag_widget'
import { nameOf, openHomepage, type RankEntry, rankKinds, userOf } from './rank_kinds'
import { RankValue } from './rank_value'

interface Step {
  background: AssetImage
  ring: AssetImage
  crown: AssetImage
  /** Classes for the size of the podium step, including the avatar on it. */
  size: string
  avatarSize: number
  /** Class for the space above the avatar. */
  top: string
  /** Classes for the texts on the front of the step: their width and the space above them. */
  front: string
  /** Delay of the entrance animation. The first place appears last. */
  delay: string
}

const first = {
  ring: 'assets/images/rank_item_border_first.webp',
  crown: 'assets/images/rank_item_borderTop_first.webp',
  delay: 'delay-300',
} as const
const steps = {
  1: {
    ...first,
    background: 'assets/images/rank_item_first_bg.webp',
    size: 'h-260 w-375',
    avatarSize: 78,
    top: 'pt-45',
    front: 'mt-18 w-126',
  },
  2: {
    delay: 'delay-150',
    ring: 'assets/images/rank_item_border_second.webp',
    crown: 'assets/images/rank_item_borderTop_second.webp',
    background: 'assets/images/rank_item_second_bg.webp',
    size: 'h-211 w-130',
    avatarSize: 65,
    top: 'pt-30',
    front: 'mt-14 w-112',
  },
  3: {
    delay: '',
    ring: 'assets/images/rank_item_border_three.webp',
    crown: 'assets/images/rank_item_borderTop_three.webp',
    background: 'assets/images/rank_item_three_bg.webp',
    size: 'h-211 w-130',
    avatarSize: 65,
    top: 'pt-30',
    front: 'mt-14 w-112',
  },
  /** The only podium step in the rankings of a room, for the first place. */
  inRoom: {
    ...first,
    background: 'assets/images/rankItemRoomFirstBg.webp',
    size: 'h-190 w-142',
    avatarSize: 69,
    top: 'pt-26',
    front: 'mt-14 w-126',
  },
} satisfies Readonly<Record<string | number, Step>>

interface Props {
  place: keyof typeof steps
  entry: RankEntry | undefined
  kind: RankTopStyle
}

/** A place on the podium. Without an `entry`, the step is empty. */
export function VomoRankItemWidget({ place, entry, kind }: Props) {
  const { background, ring, crown, size, avatarSize, top, front, delay } = steps[place]
  const user = userOf(entry)
  const level = user?.userLevel
  const { levelOf } = rankKinds[kind]
  return (
    <div className={`relative isolate flex flex-col items-center ${size} ${top}`}>
      <AssetGenImage src={background} className="absolute inset-0 -z-1 size-full mask-b-from-60% brightness-75" />
      <button
        key={entry?.uid}
        aria-label={entry && nameOf(entry)}
        disabled={!entry}
        className={`flex shrink-0 items-center justify-center transition duration-500 ease-[cubic-bezier(0.3,1.6,0.5,1)] starting:translate-y-20 starting:scale-75 starting:opacity-0 ${delay}`}
        style={{ width: units(avatarSize), height: units(avatarSize) }}
        onClick={() => entry && openHomepage(entry)}
      >
        {entry && (place === 1 || place === 'inRoom') && (
          <i className="absolute -inset-24 -z-1 animate-[pulse_3s_ease-in-out_infinite] rounded-full bg-[radial-gradient(#ffe9a8aa,transparent_65%)]" />
        )}
        <AssetGenImage src={ring} className="absolute inset-0 size-full" />
        <VomoAvatarWidget
          avatar={entry?.avatar}
          gender={user?.gender}
          frame={user?.avatarWidget}
          size={avatarSize - 8}
        />
        <AssetGenImage src={crown} className="absolute -top-14 w-24" />
      </button>
      {entry && (
        <div className={`flex flex-col items-center gap-3 ${front}`}>
          <span className="flex max-w-full items-center gap-4">
            <VomoNikeTextWidget colors={level?.vipColor} className="truncate font-semibold sp-13">
              {nameOf(entry)}
            </VomoNikeTextWidget>
            {user && <VomoGenderIcon gender={user.gender} size={12} />}
          </span>
          <span className="flex h-14 items-center gap-4">
            <VomoCountryWidget countryCode={entry.country} className="h-14 w-20 rounded-w-4" />
            {level && levelOf?.(level)}
          </span>
          <span className="flex items-center gap-4">
            <VomoNormalTagWidget icon={level?.aristocracyIcon} height={16} />
            <VomoNormalTagWidget icon={level?.vipIcon} height={16} />
          </span>
          <span className="rounded-full bg-black/40 px-8 py-2">
            <RankValue kind={kind} value={entry.rankVal} />
          </span>
        </div>
      )}
    </div>
  )
}
