import { useState } from 'react'
import { formatNumberToThousands } from '#/extension/ex_int'
import type { RankTimeStyle } from '#/services/api/common_api'
import { deviceDataProvider } from '#/services/state_manager/device_data'
import { useWatch } from '#/state/use_state_object'
import { tr } from '#/utils/translate'
import { AssetGenImage } from '#/widgets/asset_gen_image'
import { VomoIconButton } from '#/widgets/buttons/vomo_icon_button'
import { VomoDialogIcon } from '#/widgets/dialogs/vomo_dialog_icon'
import { VomoGeneralDialog } from '#/widgets/dialogs/vomo_general_dialog'
import { TabBar } from '#/widgets/tab_bar'
import { TabPager } from '#/widgets/tab_pager'
import { AppRankDWMWidget } from './app_rank_dwm_widget'
import { RankContent } from './rank_content'
import { rankRequestAllDataProvider, rankRequestDataProvider } from './rank_data'
import { rankKinds } from './rank_kinds'
import { VomoRankItemWidget } from './vomo_rank_item_widget'

const rankings = [
  {
    kind: 'appWealth',
    title: 'Contribution Ranking',
    rule: 'Ranking is based on the coin value of gifts you sent in this room',
    icon: 'assets/images/ic_room_rank.webp',
    total: 'coinVal',
  },
  {
    kind: 'roomProfit',
    title: 'Profit Rank',
    rule: 'Rank based on the number of diamonds received within this room',
    icon: 'assets/images/icon_profit_rank.webp',
    total: 'diamondVal',
  },
] as const
type Ranking = (typeof rankings)[number]

interface Props {
  roomId: string
  initialIndex: number
}

/** Sheet with the rankings of a room: users who gave the most, and users who received the most. */
export function VomoRoomRankPage({ roomId, initialIndex }: Props) {
  const shown = deviceDataProvider().state?.isVersionAuditing ? rankings.slice(0, 1) : rankings
  const [index, setIndex] = useState(shown[initialIndex] ? initialIndex : 0)
  return (
    <section className="relative isolate flex h-[calc(100cqh-162*var(--w))] w-full flex-col overflow-clip rounded-t-w-24 bg-black text-white">
      <AssetGenImage src={rankKinds.room.background} className="absolute inset-x-0 top-0 -z-1 w-full" />
      <VomoDialogIcon className="mt-8 mb-4 w-32 bg-white/10" />
      <TabBar
        tabs={shown.map(({ title }) => tr(title))}
        index={index}
        onIndexChange={setIndex}
        className="mx-auto h-44 max-w-285"
        tabClassName="h-full px-8 font-bold text-white/60 sp-14 aria-selected:text-white"
        mark="mb-2 h-2 w-4/5 bg-[#e3ca53]"
      />
      <VomoIconButton
        icon="assets/images/rank_help.webp"
        label={tr('Rules')}
        className="absolute end-16 top-28 size-24"
        onClick={() => explain(shown[index]!)}
      />
      <TabPager index={index} onIndexChange={setIndex} canSwipe={false}>
        {shown.map((ranking) => (
          <AppRankDWMWidget
            key={ranking.kind}
            first="weekly"
            className="w-343 rounded-w-12 bg-white/10 sp-16"
            pill={`rounded-w-10 ${rankKinds[ranking.kind].pill}`}
          >
            {(period) => <RoomRankContentPageWidget roomId={roomId} ranking={ranking} period={period} />}
          </AppRankDWMWidget>
        ))}
      </TabPager>
    </section>
  )
}

const explain = ({ title, rule }: Ranking) =>
  void VomoGeneralDialog.ask({
    headline: tr(title),
    desc: `${tr(rule)}\n${tr('The statistical period is in the UTC 0 time zone')}`,
    cancel: '',
  })

function RoomRankContentPageWidget({
  roomId,
  ranking,
  period,
}: {
  roomId: string
  ranking: Ranking
  period: RankTimeStyle
}) {
  const { kind, icon, total } = ranking
  const { value: totals } = useWatch(rankRequestAllDataProvider(period, roomId))
  return (
    <>
      <p className="mx-auto mt-8 flex h-24 shrink-0 items-center gap-4 rounded-w-10 bg-[#151206]/60 px-6 text-[#fffc98] sp-15">
        <AssetGenImage src={icon} className="h-14 w-16 object-contain" />
        {formatNumberToThousands(totals?.[total])}
      </p>
      <RankContent
        ranking={rankRequestDataProvider(kind, period, roomId, true)}
        kind={kind}
        winners={1}
        podium={([first]) => (
          <div className="flex h-190 shrink-0 justify-center">
            {first && <VomoRankItemWidget place="inRoom" entry={first} kind={kind} />}
          </div>
        )}
      />
    </>
  )
}
