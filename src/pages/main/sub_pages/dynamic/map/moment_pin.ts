import type { DynamicListBeanModel } from '#/model/dynamic/dynamic_list'
import { coverOf, openMoment } from '#/pages/main/sub_pages/dynamic/moment'
import type { MapPin } from '#/widgets/map/map_view'

/** Size of the picture on a pin, in units (1/375 of the page width). */
const PIN = 64

/** Returns the pin of a moment, which opens the moment on tap. Returns an empty array if its position is unknown. */
export function pinOf(moment: DynamicListBeanModel): MapPin[] {
  const { id, latitude, longitude, sendUser, address } = moment
  if (latitude === null || longitude === null) return []
  const onTap = () => void openMoment(moment)
  const label = [sendUser?.nick, address].filter(Boolean).join(', ')
  return [{ id, latitude, longitude, label, onTap, picture: coverOf(moment, PIN) }]
}
