import { useEffect, useState } from 'react'
import { MeHomePageRoute } from '#/router/routes'
import type { RankTimeStyle, RankTopStyle } from '#/services/api/common_api'
import { tr } from '#/utils/translate'
import { preloadPage } from '#/utils/wait'
import { AssetGenImage } from '#/widgets/asset_gen_image'
import { TabBar } from '#/widgets/tab_bar'
import { TabPager } from '#/widgets/tab_pager'
import { VomoCommonBGView } from '#/widgets/vomo_common_bg_view'
import { VomoSimpleAppBar } from '#/widgets/vomo_simple_app_bar'
import { AppRankDWMWidget } from './app_rank_dwm_widget'
import { RankContent } from './rank_content'
import { rankRequestDataProvider, rankRoomRequestDataProvider } from './rank_data'
import { rankKinds } from './rank_kinds'
import { VomoRankItemWidget } from './vomo_rank_item_widget'

const rankings = [
  { kind: 'appWealth', title: 'Wealth' },
  { kind: 'appCharm', title: 'Charm' },
  { kind: 'appRoom', title: 'Room' },
] as const

/** Page with the rankings of the whole application: users by gifts given and received, and rooms. */
export function VomoAppRankPage() {
  const [index, setIndex] = useState(0)
  useEffect(() => preloadPage(MeHomePageRoute), []) // opens when the user taps an entry
  return (
    <VomoCommonBGView>
      <div className="relative isolate flex size-full flex-col">
        {rankings.map(({ kind }, i) => (
          <AssetGenImage
            key={kind}
            src={rankKinds[kind].background}
            className={`absolute inset-0 -z-1 size-full object-cover object-top transition-opacity duration-300 ${i === index ? '' : 'opacity-0'}`}
          />
        ))}
        <div className="absolute inset-x-0 top-0 -z-1 h-360 bg-linear-to-b from-black/50 to-transparent" />
        <VomoSimpleAppBar titleStr={tr('Ranking')} noNeedBg />
        <TabBar
          tabs={rankings.map(({ title }) => tr(title))}
          index={index}
          onIndexChange={setIndex}
          className="h-44"
          tabClassName="h-full px-20 text-white/80 sp-14 aria-selected:font-semibold aria-selected:text-[#ffc76b] aria-selected:sp-16"
          mark="h-3 w-8 rounded-full bg-white"
        />
        <TabPager index={index} onIndexChange={setIndex}>
          {rankings.map(({ kind }) => (
            <AppRankDWMWidget
              key={kind}
              first="daily"
              className="w-247 rounded-full bg-black/50 sp-14"
              pill={`rounded-full ${rankKinds[kind].pill}`}
            >
              {(period) => <VomoAppRankContentPageWidget kind={kind} period={period} />}
            </AppRankDWMWidget>
          ))}
        </TabPager>
      </div>
    </VomoCommonBGView>
  )
}

const VomoAppRankContentPageWidget = ({ kind, period }: { kind: RankTopStyle; period: RankTimeStyle }) => (
  <RankContent
    ranking={kind === 'appRoom' ? rankRoomRequestDataProvider(period) : rankRequestDataProvider(kind, period)}
    kind={kind}
    winners={3}
    podium={([first, second, third]) => (
      <div className="relative flex h-309 shrink-0 items-end justify-between">
        <div className="absolute inset-x-0 top-0">
          <VomoRankItemWidget place={1} entry={first} kind={kind} />
        </div>
        <VomoRankItemWidget place={2} entry={second} kind={kind} />
        <VomoRankItemWidget place={3} entry={third} kind={kind} />
      </div>
    )}
  />
)
