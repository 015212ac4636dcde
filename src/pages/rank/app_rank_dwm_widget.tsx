import { type ReactNode, useState } from 'react'
import type { RankTimeStyle } from '#/services/api/common_api'
import { tr } from '#/utils/translate'
import { TabBar } from '#/widgets/tab_bar'
import { TabPager } from '#/widgets/tab_pager'

const periods: readonly RankTimeStyle[] = ['daily', 'weekly', 'monthly']

interface Props {
  first: RankTimeStyle
  /** Classes for the tab bar. */
  className: string
  /** Classes for the background of the chosen tab. */
  pill: string
  children: (period: RankTimeStyle) => ReactNode
}

/** Tabs with the daily, the weekly and the monthly ranking. */
export function AppRankDWMWidget({ first, className, pill, children }: Props) {
  const [index, setIndex] = useState(periods.indexOf(first))
  return (
    <>
      <TabBar
        tabs={[tr('Daily'), tr('Weekly'), tr('Monthly')]}
        index={index}
        onIndexChange={setIndex}
        className={`mx-auto mt-16 h-32 ${className}`}
        tabClassName="h-32 w-1/3 font-semibold text-white"
        mark={`size-full bg-linear-to-b ${pill}`}
      />
      <TabPager index={index} onIndexChange={setIndex}>
        {periods.map((period) => (
          <div key={period} className="flex min-h-0 grow flex-col">
            {children(period)}
          </div>
        ))}
      </TabPager>
    </>
  )
}
