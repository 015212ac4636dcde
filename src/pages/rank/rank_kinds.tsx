import type { ReactNode } from 'react'
import type { AssetImage } from '#/gen/assets'
import { RankRoomInfo, type UserRankInfo } from '#/model/home/rank'
import type { UserLevel } from '#/model/me/user_details'
import { router } from '#/router/app_router'
import { MeHomePageRoute } from '#/router/routes'
import type { RankTopStyle } from '#/services/api/common_api'
import { VomoPreventFastClick } from '#/widgets/tap'
import { VomoCharmIcon, VomoWealthIcon } from '#/widgets/user/vomo_wealth_icon'

/** A user or a room in a ranking. */
export type RankEntry = UserRankInfo | RankRoomInfo

interface Kind {
  background: AssetImage
  /** Classes with the gradient colours of the chosen period's tab. */
  pill: string
  valueIcon: AssetImage
  valueColor: string
  levelOf?: (level: UserLevel) => ReactNode
}

const wealth = ({ wealthLevelIcon, wealthLevel }: UserLevel) => (
  <VomoWealthIcon icon={wealthLevelIcon} level={wealthLevel} size={14} />
)
const charm = ({ charmLevelIcon, charmLevel }: UserLevel) => (
  <VomoCharmIcon icon={charmLevelIcon} level={charmLevel} size={14} />
)
const gold = 'from-[#a4661f] to-[#7d3f12]'
const inRoom = { background: 'assets/images/rank_room_topbg.webp', pill: gold } as const

/** Pictures and colours for each kind of ranking. */
export const rankKinds: Readonly<Record<RankTopStyle, Kind>> = {
  appWealth: {
    background: 'assets/images/rank_top_wealth_bg.webp',
    pill: gold,
    valueIcon: 'assets/images/ic_others_coin.webp',
    valueColor: '#fff44d',
    levelOf: wealth,
  },
  appCharm: {
    background: 'assets/images/rank_top_charm_bg.webp',
    pill: 'from-[#9a55c8] to-[#6535c4]',
    valueIcon: 'assets/images/ic_top_rank_heart.webp',
    valueColor: '#ff8bc1',
    levelOf: charm,
  },
  appRoom: {
    background: 'assets/images/rank_top_room_bg.webp',
    pill: 'from-[#178552] to-[#04663a]',
    valueIcon: 'assets/images/ic_top_rank_fire.webp',
    valueColor: '#ff6666',
  },
  room: { ...inRoom, valueIcon: 'assets/images/ic_top_rank_fire.webp', valueColor: '#ff6666' },
  roomProfit: { ...inRoom, valueIcon: 'assets/images/icon_me_diamond_new.webp', valueColor: '#fff44d' },
}

/** Returns the user of an entry, or undefined for a room. */
export const userOf = (entry: RankEntry | undefined) => (entry instanceof RankRoomInfo ? undefined : entry)

export const nameOf = (entry: RankEntry) => (entry instanceof RankRoomInfo ? entry.title : (entry.nick ?? ''))

/** Opens the homepage of a user, or of a room's owner. */
export function openHomepage({ uid }: RankEntry): void {
  if (uid && VomoPreventFastClick.canClick()) void router.push(MeHomePageRoute({ userUid: uid, isPopChat: false }))
}
