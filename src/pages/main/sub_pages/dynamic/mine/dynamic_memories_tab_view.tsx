import { useMemo } from 'react'
import { pinsOf } from '#/pages/main/sub_pages/dynamic/map/moment_pin'
import { MemoryDay } from '#/pages/main/sub_pages/dynamic/memories/memory_day'
import { vomoDynamicMeMemoriesProviderProvider } from '#/pages/main/sub_pages/dynamic/memories/vomo_dynamic_me_memories_provider'
import { dayOf, today } from '#/pages/main/sub_pages/dynamic/month_grid'
import { router } from '#/router/app_router'
import { DynamicMeMemoriesMapPageRoute, DynamicMeMemoriesPageRoute } from '#/router/routes'
import { lifecycleStateProvider } from '#/services/state_manager/phone/lifecycle_state'
import { useWatch } from '#/state/use_state_object'
import { tr } from '#/utils/translate'
import { VomoGoldButton } from '#/widgets/buttons/vomo_gold_button'
import { LoadFailureLine } from '#/widgets/list_view/loaded'
import { MapView } from '#/widgets/map/map_view'

/** Returns the dates of the last 14 days, the oldest first. The last one is today. */
export function getPrevious14Days(): readonly string[] {
  const now = today()
  return Array.from({ length: 14 }, (_, i) =>
    dayOf(new Date(now.getFullYear(), now.getMonth(), now.getDate() - 13 + i)),
  )
}

/** Zoom level of the small map at the top of the tab. It shows about one neighbourhood. */
const NEIGHBOURHOOD = 14.5

/** Tab with the user's posts of the last 14 days, and links to the full map and calendar. */
export function DynamicMemoriesTabView({ uid }: { uid: number }) {
  useWatch(lifecycleStateProvider()) // the date may have changed while the application was in the background
  const days = getPrevious14Days()
  const memories = vomoDynamicMeMemoriesProviderProvider(uid, days[0]!, days.at(-1)!)
  const { value: moments } = useWatch(memories)
  const pins = useMemo(() => pinsOf([...(moments?.values() ?? [])].flat()), [moments])
  const newest = pins.at(-1)
  return (
    <div className="flex grow flex-col overflow-y-auto pt-8 pb-[calc(16*var(--w)+env(safe-area-inset-bottom))]">
      <div className="relative h-190 shrink-0 overflow-clip rounded-t-w-8">
        <div inert className="size-full">
          {newest && <MapView centre={newest} zoom={NEIGHBOURHOOD} pins={pins} pinSize={36} />}
        </div>
        <button
          className="absolute! inset-0 flex items-center justify-center bg-black/40"
          onClick={() => router.push(DynamicMeMemoriesMapPageRoute())}
        >
          <span className="rounded-w-19 border-2 border-white/60 bg-black/40 px-16 py-7 font-medium sp-16">
            {tr('See on Map')}
          </span>
        </button>
      </div>
      <div className="flex items-baseline justify-between px-16 pt-16 pb-12">
        <h2 className="font-bold sp-15">{tr('Last 14 days')}</h2>
        <LoadFailureLine of={memories} />
      </div>
      <div className="grid grid-cols-7 gap-y-6 px-16">
        {days.map((day) => (
          <MemoryDay key={day} day={day} moments={moments?.get(day)} onClick={() => void memories.open(day)} />
        ))}
      </div>
      <VomoGoldButton
        className="mx-auto mt-32 w-208! shrink-0"
        onClick={() => router.push(DynamicMeMemoriesPageRoute())}
      >
        {tr('See more')}
      </VomoGoldButton>
    </div>
  )
}
