import type { RankTopStyle } from '#/services/api/common_api'
import { trAristocracyUrl } from '#/utils/global_text_decoration'
import { tap } from '#/widgets/tap'
import { VomoAvatarWidget } from '#/widgets/user/vomo_avatar'
import { VomoCountryWidget } from '#/widgets/user/vomo_country_widget'
import { VomoGenderIcon } from '#/widgets/user/vomo_gender_icon'
import { VomoNikeTextWidget } from '#/widgets/user/vomo_nike_text_widget'
import { VomoNormalTagWidget } from '#/widgets/user/vomo_normal_tag_widget'
import { nameOf, openHomepage, type RankEntry, rankKinds, userOf } from './rank_kinds'
import { RankValue } from './rank_value'

interface Props {
  entry: RankEntry
  kind: RankTopStyle
}

const NO_PLACE = -1

/** A row in a ranking. */
export function VomoRankListCell({ entry, kind }: Props) {
  const user = userOf(entry)
  const level = user?.userLevel
  const { levelOf } = rankKinds[kind]
  return (
    <div className="flex h-64 items-center gap-12 px-16 text-white" {...tap(() => openHomepage(entry))}>
      <span className="w-28 shrink-0 text-center font-bold sp-14">{entry.seqNo === NO_PLACE ? '-' : entry.seqNo}</span>
      <VomoAvatarWidget avatar={entry.avatar} gender={user?.gender} frame={user?.avatarWidget} size={44} />
      <span className="flex min-w-0 grow flex-col gap-4">
        <span className="flex items-center gap-4">
          <VomoNikeTextWidget colors={level?.vipColor} className="truncate font-semibold sp-14">
            {nameOf(entry)}
          </VomoNikeTextWidget>
          {user && <VomoGenderIcon gender={user.gender} size={14} />}
        </span>
        <span className="flex items-center gap-6">
          <VomoCountryWidget countryCode={entry.country} className="h-14 w-20 rounded-w-4" />
          <VomoNormalTagWidget icon={level?.vipIcon} height={14} />
          <VomoNormalTagWidget icon={trAristocracyUrl(level)} height={14} />
          {level && levelOf?.(level)}
        </span>
      </span>
      <RankValue kind={kind} value={entry.rankVal} />
    </div>
  )
}
