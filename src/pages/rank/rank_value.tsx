import { formatRank } from '#/extension/ex_int'
import type { RankTopStyle } from '#/services/api/common_api'
import { AssetGenImage } from '#/widgets/asset_gen_image'
import { rankKinds } from './rank_kinds'

/** The value by which users or rooms are ranked, with its icon. */
export const RankValue = ({ kind, value }: { kind: RankTopStyle; value: number }) => (
  <span
    className="flex shrink-0 items-center gap-4 font-semibold sp-12"
    style={{ color: `var(--rank-value, ${rankKinds[kind].valueColor})` }}
  >
    <AssetGenImage src={rankKinds[kind].valueIcon} className="size-12" />
    <bdi>{formatRank(value)}</bdi>
  </span>
)
