import type { DynamicListBeanModel } from '#/model/dynamic/dynamic_list'
import { coverOf, openMoment } from '#/pages/main/sub_pages/dynamic/moment'
import type { MapPin } from '#/widgets/map/map_view'

/** In units. */
const PIN = 64

/** A moment on the map, which a tap opens. None when nobody knows where it was. */
export function pinOf(moment: DynamicListBeanModel): MapPin[] {
  const { id, latitude, longitude, sendUser, address } = moment
  if (latitude === null || longitude === null) return []
  const onTap = () => void openMoment(moment)
  const label = [sendUser?.nick, address].filter(Boolean).join(', ')
  return [{ id, latitude, longitude, label, onTap, picture: coverOf(moment, PIN) }]
}
