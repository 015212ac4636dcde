import type { DynamicListBeanModel } from '../../../../../model/dynamic/dynamic_list'
import type { Place } from '../../../../../platform/position'
import type { MapPin } from '../../../../../widgets/map/map_view'
import { coverOf, openMoment } from '../moment'

/** What a map shows until it is known where the user is. */
export const SOMEWHERE: Place = { latitude: 37.42796133580664, longitude: -122.085749655962 }

/** In units. */
export const PIN = 64

/** A moment on the map, which a tap opens. None when nobody knows where it was. */
export function pinOf(moment: DynamicListBeanModel, onGone: () => void): MapPin[] {
  const { id, latitude, longitude, sendUser, address } = moment
  if (latitude === null || longitude === null) return []
  const onTap = () => void openMoment(moment).then((isGone) => isGone && onGone())
  const label = [sendUser?.nick, address].filter(Boolean).join(', ')
  return [{ id, latitude, longitude, label, onTap, picture: coverOf(moment, PIN) }]
}
