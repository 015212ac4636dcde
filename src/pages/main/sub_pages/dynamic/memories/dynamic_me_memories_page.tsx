/*
 * Shows a scrolling calendar with one section for each month, opened at the current one. The page
 * owns the selected day, while each `Month` watches its own visibility and asks for its posts,
 * from its first day to its last, after it has been seen. Days are passed around as strings, which
 * serve as keys for the loaded posts and for the selection. A tap on a day selects it and then
 * opens it through the list of that month.
 */
import { useEffect, useLayoutEffect, useRef, useState } from 'react'
import { dayOf, daysOf, MonthGrid, today } from '#/pages/main/sub_pages/dynamic/month_grid'
import { authenticationUIDProvider } from '#/services/state_manager/authentication_state'
import { useWatch } from '#/state/use_state_object'
import { tr, translation } from '#/utils/translate'
import { LoadFailureLine } from '#/widgets/list_view/loaded'
import { VomoCommonBGView } from '#/widgets/vomo_common_bg_view'
import { VomoSimpleAppBar } from '#/widgets/vomo_simple_app_bar'
import { MemoryDay } from './memory_day'
import { vomoDynamicMeMemoriesProviderProvider } from './vomo_dynamic_me_memories_provider'

const FIRST_YEAR = 2025

/**
 * Returns the first day of each month in the calendar. It starts with January 2025, and ends with the month of the day
 * that is 30 days from now.
 */
function months(): readonly Date[] {
  const end = today()
  // `setDate` carries over into the next month or year: 20 December plus 30 days becomes 19
  // January.
  end.setDate(end.getDate() + 30)
  // `getMonth` starts at 0, hence the 1 at the end. If `end` is in March 2026, this is 1 * 12 + 2
  // + 1 = 15 months.
  const count = (end.getFullYear() - FIRST_YEAR) * 12 + end.getMonth() + 1
  // Month numbers above 11 run on into the following years, so index 14 gives March 2026.
  return Array.from({ length: count }, (_, i) => new Date(FIRST_YEAR, i))
}
/**
 * Compares only the year and the month, which relies on day strings that begin like 2025-03.
 */
const isNow = (month: Date) => dayOf(month).slice(0, 7) === dayOf(today()).slice(0, 7)

/** Calendar with the signed-in user's own posts. Each month is loaded when it becomes visible. */
export function DynamicMeMemoriesPage() {
  const [selected, select] = useState(() => dayOf(today()))
  // Computed at the first render only, so the list of months stays the same while the page is
  // open.
  const [shown] = useState(months)
  const now = useRef<HTMLElement>(null)
  // A layout effect runs before the browser paints, so the calendar doesn't appear at January 2025
  // first and then jump. It needs the current month to be among the sections.
  useLayoutEffect(() => void now.current!.scrollIntoView(), [])
  return (
    <VomoCommonBGView>
      <VomoSimpleAppBar titleStr={tr('Memories')} />
      <div className="min-h-0 grow overflow-y-auto px-16 pb-safe">
        {shown.map((month) => (
          <section key={+month} ref={isNow(month) ? now : null} className="pt-16 last:min-h-full">
            <Month month={month} selected={selected} onSelect={select} />
          </section>
        ))}
      </div>
    </VomoCommonBGView>
  )
}

interface Props {
  month: Date
  selected: string
  onSelect: (day: string) => void
}

/** A month of the calendar. All months have the same height, so that loading one doesn't move the others. */
function Month({ month, selected, onSelect }: Props) {
  const { language } = translation.state
  const days = daysOf(month)
  const box = useRef<HTMLDivElement>(null)
  const [isSeen, setSeen] = useState(false)
  useEffect(() => {
    // The last report is the latest state if several arrive together. `isSeen` never returns to
    // false, so a month keeps its posts after it is scrolled out of view.
    const observer = new IntersectionObserver((reports) => reports.at(-1)!.isIntersecting && setSeen(true))
    observer.observe(box.current!)
    return () => observer.disconnect()
  }, [])
  // Until the month has been seen there is no list, and so no request, no failure line and no
  // posts in the grid.
  const memories = isSeen
    ? vomoDynamicMeMemoriesProviderProvider(authenticationUIDProvider().value ?? 0, days[0]!, days.at(-1)!)
    : undefined
  const moments = useWatch(memories)?.value
  return (
    <div ref={box}>
      <div className="flex items-baseline justify-between pb-12">
        <h2 className="font-bold sp-15">
          {month.toLocaleDateString(language, { month: 'long', year: 'numeric', numberingSystem: 'latn' })}
        </h2>
        {memories && <LoadFailureLine of={memories} />}
      </div>
      <MonthGrid month={month} className="h-330 gap-y-6">
        {(day) => (
          <MemoryDay
            day={day}
            moments={moments?.get(day)}
            isSelected={day === selected}
            onClick={() => {
              onSelect(day)
              void memories?.open(day)
            }}
          />
        )}
      </MonthGrid>
    </div>
  )
}
