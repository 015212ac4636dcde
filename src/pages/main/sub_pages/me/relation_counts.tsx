import { UNKNOWN } from '#/extension/ex_int'
import { router } from '#/router/app_router'
import { MeFollowPageRoute, MeVisitorsPageRoute } from '#/router/routes'
import { tr } from '#/utils/translate'

interface Props {
  of: { followingNum: number | null; followerNum: number | null; visitorNum: number | null } | null | undefined
  /**
   * True if a tap on a number opens the list behind it, for example the followers. Users can only open their own lists.
   */
  canOpen: boolean
  className: string
  /** Classes for the order and the style of number and label. */
  columnClassName: string
}

/** Shows how many users somebody follows, and their numbers of followers and visitors. */
export function RelationCounts({ of: counts, canOpen, className, columnClassName }: Props) {
  const column = (label: string, count: number | null | undefined, location: string) => (
    <button
      className={`flex min-w-0 grow basis-0 items-center ${columnClassName}`}
      disabled={!canOpen}
      onClick={() => router.push(location)}
    >
      <span className="max-w-full truncate text-white/60 sp-12">{label}</span>
      <b className="max-w-full truncate font-semibold">{count ?? UNKNOWN}</b>
    </button>
  )
  return (
    <div className={`flex ${className}`}>
      {column(tr('Following'), counts?.followingNum, MeFollowPageRoute({ isFollowing: true }))}
      {column(tr('Followers'), counts?.followerNum, MeFollowPageRoute({ isFollowing: false }))}
      {column(tr('Visitors'), counts?.visitorNum, MeVisitorsPageRoute())}
    </div>
  )
}
