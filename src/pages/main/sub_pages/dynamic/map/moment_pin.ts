import type { DynamicListBeanModel } from '#/model/dynamic/dynamic_list'
import { coverOf, openMoment } from '#/pages/main/sub_pages/dynamic/moment'
import { readTime } from '#/utils/time'
import type { MapPin } from '#/widgets/map/map_view'

/** Width and height of the picture on a map pin, in units (1/375 of the page width). */
const PIN = 64

/**
 * Returns the map pins of all posts whose position is known. The newest is the last, so that it covers the others. A tap
 * on a pin opens the post.
 */
export const pinsOf = (moments: readonly DynamicListBeanModel[]): MapPin[] =>
  moments.toSorted((a, b) => readTime(a.createTime) - readTime(b.createTime)).flatMap(pinOf)

function pinOf(moment: DynamicListBeanModel): MapPin[] {
  const { id, latitude, longitude, sendUser, address } = moment
  if (latitude === null || longitude === null) return []
  if (!latitude && !longitude) return [] // a post without a place is stored at 0, 0, which is in the sea
  const onTap = () => void openMoment(moment)
  const label = [sendUser?.nick, address].filter(Boolean).join(', ')
  return [{ id, latitude, longitude, label, onTap, picture: coverOf(moment, PIN) }]
}
