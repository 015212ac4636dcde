import type { ReactNode } from 'react'
import type { RankResponse, RoomRankRes } from '#/model/home/rank'
import type { RankTopStyle } from '#/services/api/common_api'
import { useWatch } from '#/state/use_state_object'
import { LazyRow } from '#/widgets/list_view/lazy_row'
import { Loaded } from '#/widgets/list_view/loaded'
import { Outlines } from '#/widgets/list_view/outlines'
import { VomoRefresh } from '#/widgets/list_view/vomo_refresh'
import { AppRankDemainWidget } from './app_rank_demain_widget'
import type { RankData } from './rank_data'
import type { RankEntry } from './rank_kinds'
import { VomoRankListCell } from './vomo_rank_list_cell'

interface Props {
  ranking: RankData<RankResponse | RoomRankRes>
  kind: RankTopStyle
  /** Number of places on the podium. */
  winners: number
  podium: (entries: readonly (RankEntry | undefined)[]) => ReactNode
}

/** A ranking: the time left, the podium, the list of the other places, and the user's own place. */
export function RankContent({ ranking, kind, winners, podium }: Props) {
  const { value } = useWatch(ranking)
  const ranks = value?.ranks
  const entries = ranks?.rankVOs ?? []
  return (
    <>
      <AppRankDemainWidget end={value?.end} />
      <VomoRefresh onRefresh={() => ranking.fetchLatest()}>
        {podium(entries)}
        <ol className="flex grow flex-col bg-[#261d13] pb-20">
          <Loaded
            of={ranking}
            part={({ ranks }) => ranks?.rankVOs.slice(winners).filter((entry) => entry !== undefined) ?? []}
            loading={loadingRows}
          >
            {(others) =>
              others.map((entry, i) => (
                <LazyRow key={i} index={i} className="h-64">
                  <VomoRankListCell entry={entry} kind={kind} />
                </LazyRow>
              ))
            }
          </Loaded>
        </ol>
      </VomoRefresh>
      {ranks && (
        <div className="z-1 -mt-20 shrink-0 rounded-t-w-20 border border-[#ffe6ae] border-b-0 bg-linear-to-r from-[#9a4a38] to-[#851508] pb-safe [--rank-value:#fff]">
          <VomoRankListCell entry={ranks.me} kind={kind} />
        </div>
      )}
    </>
  )
}

const loadingRows = (
  <li>
    <Outlines className="ps-40" height="h-64" />
  </li>
)
