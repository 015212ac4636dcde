import { router } from '#/router/app_router'
import { VomoImageUtils } from '#/utils/files/vomo_image_utils'
import { DetailPageRoute } from './detail_page_route'

/**
 * Types of posts, which the code also calls moments. A pair consists of two pictures: one of the back camera and one of
 * the front camera.
 */
export const MomentType = { picture: 1, video: 2, pair: 3 } as const

export interface Media {
  readonly type?: number | null
  /** Addresses of the pictures or the video, separated by commas. */
  readonly material?: string | null
}

/**
 * Returns the address of a preview picture: the first picture of a post, or a frame of its video. `width` is in units
 * (1/375 of the page width).
 */
export function coverOf({ type, material }: Media, width: number): string {
  const [first = ''] = (material ?? '').split(',')
  // page width: a wide window shows the page as on a phone
  const screen = Math.min(innerWidth, (innerHeight * 320) / 568)
  const pixels = Math.ceil((width * screen * devicePixelRatio) / 375)
  return type === MomentType.video
    ? VomoImageUtils.ossImageWithVideoProcess(first, pixels)
    : VomoImageUtils.ossImageProcess(first, pixels)
}

/** Opens the page of a post. Resolves when the user closes that page. */
export const openMoment = (moment: { id: number; label?: number | null }) => router.push(DetailPageRoute(moment))
