import { formatTimeString } from '#/extension/ex_date'
import type { DynamicListBeanModel } from '#/model/dynamic/dynamic_list'
import { MomentCover } from '#/pages/main/sub_pages/dynamic/moment_cover'
import { type Text, tr } from '#/utils/translate'

/** Texts for the review status of a post (`examine`). All other values mean "Under review". */
const reviews: Record<number, Text> = { 2: 'Review passed', 3: 'Review failed' }
const getExamineText = (examine: number | null) => tr(reviews[examine ?? 0] ?? 'Under review')

/** A post in the list of the user's own posts, with its review status. */
export const ItemWidget = ({ moment, onClick }: { moment: DynamicListBeanModel; onClick: () => void }) => (
  <button className="flex w-full gap-12 px-16 pt-12 pb-8" onClick={onClick}>
    <span className="relative size-100 shrink-0 overflow-clip rounded-w-10">
      <MomentCover moment={moment} size={100} play="size-35" />
    </span>
    <span className="flex grow flex-col items-end justify-between self-stretch py-4 sp-13">
      {getExamineText(moment.examine)}
      <time dir="ltr" className="text-white/60">
        {formatTimeString(moment.createTime)}
      </time>
    </span>
  </button>
)
