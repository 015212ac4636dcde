import type { AssetImage } from '#/gen/assets'
import type { UserLevel } from '#/model/me/user_details'
import { AristocracyPageRoute, VomoVipPageRoute } from '#/router/routes'
import { clamp } from '#/utils/numbers'
import { preloadAsset } from '#/widgets/asset_gen_image'
import { typeOf } from './aristocracy/aristocracy_data'
import { backgroundOf, panelOf } from './aristocracy/grade_look'

/** Preloaded pictures. This reference keeps them in memory until their pages open. */
const pictures: HTMLImageElement[] = []

/**
 * Preloads the code and the first pictures of the nobility page and the VIP page, so that both are complete as soon as
 * they open.
 */
export function prepareRanks(level: UserLevel | null | undefined): void {
  // the page retries when it opens
  for (const page of [AristocracyPageRoute, VomoVipPageRoute]) page.load().catch(() => {})
  const grade = typeOf(level?.aristocracyLevel ?? 1)
  const vip = clamp(level?.vipLevel ?? 1, 1, 6) as 1
  const first: AssetImage[] = [
    backgroundOf(grade),
    panelOf(grade),
    `assets/images/vip${vip}_top_bg.webp`,
    `assets/images/vip${vip}_center_top_card_bg.webp`,
  ]
  pictures.splice(0, pictures.length, ...first.map(preloadAsset))
}
