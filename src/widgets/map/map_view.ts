import type { Place } from '#/platform/position'
import { lazyPage } from '#/router/lazy_page'

/** Pin on the map with a picture. If there is none, or it can't be loaded, a plain marker is shown. */
export interface MapPin extends Place {
  readonly id: number
  readonly picture?: string
  readonly label: string
  readonly onTap?: () => void
}

/** Part of the world that the map shows. */
export interface MapArea {
  readonly centre: Place
  readonly zoom: number
  /** Distance from the centre to the left or right edge, in metres on the ground. */
  readonly metres: number
}

export interface MapProps {
  /** Centre of the map. The map moves there whenever this is a new object, even with the same values. */
  centre: Place
  zoom?: number
  pins?: readonly MapPin[]
  /** Width of a pin, in units of 1/375 of the map's width. */
  pinSize?: number
  onRest?: (area: MapArea) => void
}

/** Zoom level at which single streets can be seen. */
export const STREETS = 16.4

/** Map that fills its parent. The server of its tiles is set in the configuration. */
export const MapView = lazyPage<MapProps>(() => import('./leaflet_view').then((view) => view.LeafletView))
