import { useState } from 'react'
import type { Place } from '#/platform/position'
import { VomoGoldButton } from '#/widgets/buttons/vomo_gold_button'
import { type MapArea, type MapPin, MapView } from '#/widgets/map/map_view'
import { showCenterToast } from '#/widgets/vomo_toast'
import type { Examples } from '../gallery'

const riyadh: Place = { latitude: 24.71, longitude: 46.68 }
const istanbul: Place = { latitude: 40.99, longitude: 29.03 }
const pins: readonly MapPin[] = [
  { id: 1, ...riyadh, label: 'A mark' },
  {
    ...{ id: 2, latitude: 24.7105, longitude: 46.6815, label: 'A picture' },
    picture: 'assets/images/match_light_bg.webp',
    onTap: () => showCenterToast('A picture'),
  },
]

function Example() {
  const [centre, setCentre] = useState(riyadh)
  const [area, setArea] = useState<MapArea>()
  return (
    <>
      <div className="h-300 w-343">
        <MapView centre={centre} pins={pins} onRest={setArea} />
      </div>
      <p dir="ltr">{area && `zoom ${area.zoom.toFixed(1)}, ${area.metres} m to the sides`}</p>
      <VomoGoldButton onClick={() => setCentre(centre === riyadh ? istanbul : riyadh)}>
        {centre === riyadh ? 'Istanbul' : 'Riyadh'}
      </VomoGoldButton>
    </>
  )
}

export default { MapView: Example } satisfies Examples
