import { useEffect, useMemo, useState } from 'react'
import { pinsOf } from '#/pages/main/sub_pages/dynamic/map/moment_pin'
import { useMapCentre } from '#/pages/main/sub_pages/dynamic/map/use_map_centre'
import { position } from '#/platform/position'
import { useWatch } from '#/state/use_state_object'
import { Logger } from '#/utils/logger/logger'
import { tr } from '#/utils/translate'
import { VomoBackButton } from '#/widgets/buttons/vomo_back_button'
import { type MapArea, MapView } from '#/widgets/map/map_view'
import { TabBar } from '#/widgets/tab_bar'
import { vomoDynamicMeMemoriesMapProviderProvider } from './vomo_dynamic_me_memories_map_provider'

/**
 * Returns the size of the pictures on the map, in units (1/375 of the page width). It shrinks as the user zooms out.
 */
const sizeAt = (zoom: number) => (zoom <= 6 ? 28 : zoom <= 9 ? 36 : zoom <= 12 ? 48 : 64)

/**
 * Map with two tabs: the user's own posts, and those of their friends. Whenever the map stops moving, it loads the
 * posts in the visible area.
 */
export function DynamicMeMemoriesMapPage() {
  const [tab, setTab] = useState(0)
  const [centre, setCentre] = useMapCentre()
  const [area, setArea] = useState<MapArea>()
  const memories = vomoDynamicMeMemoriesMapProviderProvider()
  const moments = useWatch(memories).value

  useEffect(() => {
    position
      .current()
      .then(setCentre, (error) => Logger.user('location_failed', 'No position for the map of memories', error))
  }, [])
  useEffect(() => {
    if (area) memories.refreshData(area, tab).catch(() => {})
  }, [area, tab, memories])

  const pins = useMemo(() => pinsOf(moments?.filter(({ material }) => material) ?? []), [moments])
  return (
    <div className="relative size-full bg-[#21180f]">
      {centre && <MapView centre={centre} pins={pins} pinSize={sizeAt(area?.zoom ?? 99)} onRest={setArea} />}
      <header className="pointer-events-none absolute inset-x-0 top-0 grid grid-cols-[1fr_auto_1fr] items-center px-10 pt-safe *:pointer-events-auto">
        <VomoBackButton className="my-10 size-36 rounded-full bg-black/40" />
        <TabBar
          tabs={[tr('My'), tr('My friends')]}
          index={tab}
          onIndexChange={setTab}
          className="h-32 rounded-full bg-black/70"
          tabClassName="h-full min-w-86 px-12 text-white/80 sp-13 aria-selected:font-semibold aria-selected:text-on-gold"
          mark="size-full rounded-full bg-golden"
        />
      </header>
    </div>
  )
}
