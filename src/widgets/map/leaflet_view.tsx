/*
 * Shows a Leaflet map that is created once and then steered by props. One effect opens the map and
 * puts it into state, which lets the second effect and the pins use it. When a movement ends, the
 * visible area goes to `onRest`.
 */
import { control, type Map as LeafletMap, map as openMap, tileLayer } from 'leaflet'
import 'leaflet/dist/leaflet.css'
import { useEffect, useEffectEvent, useRef, useState } from 'react'
import { envProvider } from '#/config/env'
import { isMotionReduced } from '#/utils/motion'
import { type MapArea, type MapProps, STREETS } from './map_view'
import { Pins } from './pins'

const range = { minZoom: 3, maxZoom: 19 }
/** Length of the equator, in metres. */
const EQUATOR = 40_075_017
/** Width of a map tile, in pixels. */
const TILE = 256

function areaOf(map: LeafletMap): MapArea {
  // `wrap` brings the longitude back into -180 to 180 after the user has panned around the world.
  const [zoom, { lat: latitude, lng: longitude }] = [map.getZoom(), map.getCenter().wrap()]
  const metres = Math.trunc((EQUATOR / (2 ** zoom * TILE)) * (map.getSize().x / 2))
  return { centre: { latitude, longitude }, zoom, metres }
}

export function LeafletView({ centre, zoom = STREETS, pins = [], pinSize = 64, onRest }: MapProps) {
  const box = useRef<HTMLDivElement>(null)
  const [map, setMap] = useState<LeafletMap>()
  const rest = useEffectEvent((map: LeafletMap) => onRest?.(areaOf(map)))
  // As an effect event, this reads the centre and zoom without making them dependencies, so a
  // change doesn't rebuild the map. `zoomSnap: 0` permits fractional levels such as 16.4.
  const open = useEffectEvent((element: HTMLElement) =>
    openMap(element, {
      ...range,
      center: [centre.latitude, centre.longitude],
      zoom,
      zoomSnap: 0,
      zoomControl: false,
      attributionControl: false,
    }),
  )
  useEffect(() => {
    const map = open(box.current!)
    const { mapTiles, mapCredit } = envProvider().state
    tileLayer(mapTiles, { ...range, keepBuffer: 3 }).addTo(map)
    if (mapCredit) control.attribution({ prefix: mapCredit, position: 'bottomleft' }).addTo(map)
    map.on('moveend', () => rest(map))
    // Leaflet caches the size of its container and must be told when it changes.
    const observer = new ResizeObserver(() => map.invalidateSize())
    observer.observe(box.current!)
    setMap(map)
    return () => {
      observer.disconnect()
      map.remove()
    }
  }, [])
  // Does nothing until the map is in state.
  useEffect(() => {
    map?.setView([centre.latitude, centre.longitude], zoom, { animate: !isMotionReduced() })
  }, [map, centre, zoom])
  // With a `pinSize` of 64, pins on a map 750 pixels wide are 128 pixels wide.
  return (
    <div
      ref={box}
      dir="ltr"
      className="isolate size-full bg-[#21180f]! [&_.leaflet-tile]:size-[257px]! [&_.leaflet-tile]:mix-blend-normal!"
    >
      {map && <Pins map={map} pins={pins} size={(pinSize * map.getSize().x) / 375} />}
    </div>
  )
}
