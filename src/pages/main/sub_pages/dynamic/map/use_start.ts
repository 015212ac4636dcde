import { useEffect, useState } from 'react'
import type { Place } from '#/platform/position'
import { MapView } from '#/widgets/map/map_view'

const SOMEWHERE: Place = { latitude: 37.42796133580664, longitude: -122.085749655962 }
/** Milliseconds. Most phones know where they are by then. Without waiting, the pictures of two places would load. */
const PATIENCE = 800

/** The middle of a map, once it is set, or else somewhere. */
export function useStart(): [Place | undefined, (place: Place) => void] {
  const [centre, setCentre] = useState<Place>()
  useEffect(() => {
    MapView.load().catch(() => {}) // the map asks again
    const timer = setTimeout(() => setCentre((known) => known ?? SOMEWHERE), PATIENCE)
    return () => clearTimeout(timer)
  }, [])
  return [centre, setCentre]
}
