import { router } from '#/router/app_router'
import { VomoImageUtils } from '#/utils/files/vomo_image_utils'
import { DetailPageRoute } from './detail_page_route'

/** What the camera has made of a moment. */
export const MomentType = { picture: 1, video: 2, pair: 3 } as const

export interface Media {
  readonly type?: number | null
  /** Addresses, with commas between them. */
  readonly material?: string | null
}

/** What is shown for a moment: its first picture, or that of its film. The width is in units. */
export function coverOf({ type, material }: Media, width: number): string {
  const [first = ''] = (material ?? '').split(',')
  const screen = Math.min(innerWidth, (innerHeight * 320) / 568) // of an upright phone, also in a broad window
  const pixels = Math.ceil((width * screen * devicePixelRatio) / 375)
  return type === MomentType.video
    ? VomoImageUtils.ossImageWithVideoProcess(first, pixels)
    : VomoImageUtils.ossImageProcess(first, pixels)
}

/** Shows a moment, until the user comes back from it. */
export const openMoment = (moment: { id: number; label?: number | null }) => router.push(DetailPageRoute(moment))
