import type { Place } from '#/platform/position'
import { lazyPage } from '#/router/lazy_page'

/** A picture that stands on the map. Without one, or when it can't be had, a mark does. */
export interface MapPin extends Place {
  readonly id: number
  readonly picture?: string
  readonly label: string
  readonly onTap?: () => void
}

/** What the map shows once it rests. */
export interface MapArea {
  readonly centre: Place
  readonly zoom: number
  /** From the centre to the sides, on the ground. */
  readonly metres: number
}

export interface MapProps {
  /** The map moves there whenever this is another object. */
  centre: Place
  zoom?: number
  pins?: readonly MapPin[]
  /** Of the pins, in units. */
  pinSize?: number
  onRest?: (area: MapArea) => void
}

/** Close enough to tell streets apart. */
export const STREETS = 16.4

/** Fills its parent with a map. Its tiles come from wherever the settings say. */
export const MapView = lazyPage<MapProps>(() => import('./leaflet_view').then((view) => view.LeafletView))
