import { useRef, useState } from 'react'
import { ACTIVITY } from '#/pages/main/sub_pages/dynamic/detail_page_route'
import { dayOf, MonthGrid, today } from '#/pages/main/sub_pages/dynamic/month_grid'
import { JoinButton } from '#/pages/main/sub_pages/dynamic/older/join_button'
import { VomoDynamicPublicPage } from '#/pages/main/sub_pages/dynamic/older/vomo_dynamic_public_page'
import { router } from '#/router/app_router'
import { useWatch } from '#/state/use_state_object'
import { GlobalTextDecoration } from '#/utils/global_text_decoration'
import { tr } from '#/utils/translate'
import { AssetGenImage } from '#/widgets/asset_gen_image'
import { VomoIconButton } from '#/widgets/buttons/vomo_icon_button'
import { Loaded } from '#/widgets/list_view/loaded'
import { oneFinger } from '#/widgets/one_finger'
import { VomoCommonBGView } from '#/widgets/vomo_common_bg_view'
import { VomoSimpleAppBar } from '#/widgets/vomo_simple_app_bar'
import { activityDayProvider, activityMonthProvider } from './activity_calendar'
import { ActivityRow } from './activity_row'

/** Pixels that a finger must move sideways to switch to another month. */
const FAR = 50

/** Page with a calendar, and below it the posts that were published on the selected day. */
export function VomoOldHomeCalendarPage() {
  const [month, setMonth] = useState(() => new Date(today().getFullYear(), today().getMonth()))
  const [selected, select] = useState(() => dayOf(today()))
  const [isCollapsed, setCollapsed] = useState(false)
  const { value: marked } = useWatch(activityMonthProvider(dayOf(month).slice(0, 7)))
  const day = activityDayProvider(selected)
  const turn = (months: number) => setMonth(new Date(month.getFullYear(), month.getMonth() + months))
  const start = useRef(0)
  const swipe = oneFinger(
    ({ clientX }) => {
      start.current = clientX
    },
    () => {},
    ({ clientX }) => {
      const way = (clientX - start.current) * (GlobalTextDecoration.isRightToLeft ? 1 : -1)
      if (Math.abs(way) > FAR) turn(Math.sign(way))
    },
    () => {},
  )
  const reload = () => {
    day.invalidate()
    activityMonthProvider.invalidate()
  }
  return (
    <VomoCommonBGView>
      <VomoSimpleAppBar titleStr={tr('Calendar')} />
      <header className="relative flex h-40 shrink-0 items-center justify-center gap-24 font-bold text-gold sp-14">
        <Arrow label={tr('Back')} className="-rotate-90 rtl:rotate-90" onClick={() => turn(-1)} />
        <h2 className="w-72 text-center tabular-nums">{`${month.getFullYear()}.${month.getMonth() + 1}`}</h2>
        <Arrow label={tr('Next')} className="rotate-90 rtl:-rotate-90" onClick={() => turn(1)} />
        <span className="absolute end-16">
          <Arrow
            label={tr(isCollapsed ? 'See more' : 'Close')}
            className={`transition-[rotate] ${isCollapsed ? 'rotate-180' : ''}`}
            onClick={() => setCollapsed(!isCollapsed)}
          />
        </span>
      </header>
      <div
        {...swipe}
        className={`shrink-0 touch-pan-y overflow-clip px-16 transition-[height] duration-200 ${isCollapsed ? 'h-70' : 'h-280'}`}
      >
        <MonthGrid month={month} className="gap-y-4">
          {(date) => (
            <DayWidget
              day={date}
              isSelected={date === selected}
              hasPosts={!!marked?.has(date)}
              onClick={() => select(date)}
            />
          )}
        </MonthGrid>
      </div>
      <div className="flex min-h-0 grow flex-col gap-10 overflow-y-auto px-16 pb-80">
        <Loaded of={day}>
          {(list) =>
            list.map((activity) => (
              <ActivityRow
                key={activity.id}
                activity={activity}
                action={<JoinButton activity={activity} onDone={reload} />}
                onReturn={reload}
              />
            ))
          }
        </Loaded>
      </div>
      <VomoIconButton
        icon="assets/images/activityEdit.png"
        label={tr('Post')}
        className="absolute! end-12 bottom-24 size-60"
        onClick={() => void router.push(<VomoDynamicPublicPage label={ACTIVITY} />).then(reload)}
      />
    </VomoCommonBGView>
  )
}

const Arrow = ({ label, className, onClick }: { label: string; className: string; onClick: () => void }) => (
  <button aria-label={label} className="reach" onClick={onClick}>
    <AssetGenImage src="assets/images/calendar_date_arrow.png" className={`size-16 ${className}`} />
  </button>
)

interface DayProps {
  day: string
  isSelected: boolean
  hasPosts: boolean
  onClick: () => void
}

const DayWidget = ({ day, isSelected, hasPosts, onClick }: DayProps) => (
  <button
    aria-label={day}
    aria-pressed={isSelected}
    className={`flex size-36 flex-col items-center justify-center gap-2 rounded-w-6 tabular-nums sp-15 ${isSelected ? 'bg-gold text-on-gold' : ''}`}
    onClick={onClick}
  >
    {Number(day.slice(-2))}
    <i className={`size-4 rounded-full ${hasPosts ? (isSelected ? 'bg-white' : 'bg-tips-warn') : ''}`} />
  </button>
)
