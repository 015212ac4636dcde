import type { UserPageHomeInfoModel } from '#/model/me/me_model'
import { RelationCounts } from '#/pages/main/sub_pages/me/relation_counts'

/** Numbers of followed users, followers and visitors on a profile page. */
export const PageHomeRelationWidget = ({ home, isOwn }: { home: UserPageHomeInfoModel; isOwn: boolean }) => (
  <RelationCounts
    of={home}
    canOpen={isOwn}
    className="rounded-w-8 bg-linear-135 from-[#5d3d24] to-[#2c1a0e] py-10 *:not-first:border-s *:not-first:border-white/10"
    columnClassName="flex-col gap-2 sp-13"
  />
)
