import { useEffect, useState } from 'react'
import type { Place } from '#/platform/position'
import { MapView } from '#/widgets/map/map_view'

const DEFAULT_PLACE: Place = { latitude: 37.42796133580664, longitude: -122.085749655962 }
/**
 * Milliseconds that the map waits for the user's position before it shows a default place. Without this wait, it would
 * often load the map pictures of both places.
 */
const MAX_WAIT = 800

/**
 * Returns the centre of a map and its setter. The centre is undefined at first. If it isn't set within 800
 * milliseconds, it becomes a default place.
 */
export function useMapCentre(): [Place | undefined, (place: Place) => void] {
  const [centre, setCentre] = useState<Place>()
  useEffect(() => {
    MapView.load().catch(() => {}) // the map retries
    const timer = setTimeout(() => setCentre((known) => known ?? DEFAULT_PLACE), MAX_WAIT)
    return () => clearTimeout(timer)
  }, [])
  return [centre, setCentre]
}
