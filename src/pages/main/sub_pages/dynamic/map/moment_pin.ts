import type { DynamicListBeanModel } from '#/model/dynamic/dynamic_list'
import { coverOf, openMoment } from '#/pages/main/sub_pages/dynamic/moment'
import type { MapPin } from '#/widgets/map/map_view'

/** Width and height of the picture on a map pin, in units (1/375 of the page width). */
const PIN = 64

/**
 * Returns an array with the map pin of a post, or an empty array if its position is unknown. A tap on the pin opens the
 * post.
 */
export function pinOf(moment: DynamicListBeanModel): MapPin[] {
  const { id, latitude, longitude, sendUser, address } = moment
  if (latitude === null || longitude === null) return []
  if (!latitude && !longitude) return [] // a post without a place is stored at 0, 0, which is in the sea
  const onTap = () => void openMoment(moment)
  const label = [sendUser?.nick, address].filter(Boolean).join(', ')
  return [{ id, latitude, longitude, label, onTap, picture: coverOf(moment, PIN) }]
}
