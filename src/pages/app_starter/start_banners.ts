import type { AppBannerModel } from '#/model/common/client_init'
import { AppBanner, appBannerProvider } from '#/services/state_manager/app_banner'
import { Logger } from '#/utils/logger/logger'
import { wait } from '#/utils/wait'

const POSITION = 3
/** Milliseconds. */
const LONGEST = 5000

/** The banners that a returning user sees first. */
export const startBanners = (): readonly AppBannerModel[] => AppBanner.caches.get(POSITION)?.list ?? []

/** Asks for them. None count when they can't be had in time. */
export async function loadStartBanners(): Promise<readonly AppBannerModel[]> {
  const late = wait(LONGEST).then(() => Promise.reject(new Error('The banners take too long')))
  await Promise.race([appBannerProvider(POSITION).future, late]).catch((error) =>
    Logger.network('api_request_failed', 'AppBannerProvider error', error),
  )
  return startBanners()
}
