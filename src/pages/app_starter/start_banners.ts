import type { AppBannerModel } from '#/model/common/client_init'
import { AppBanner, appBannerProvider } from '#/services/state_manager/app_banner'
import { Logger } from '#/utils/logger/logger'
import { wait } from '#/utils/wait'

const POSITION = 3
/** Maximum time to wait for the banners, in milliseconds. */
const LONGEST = 5000

/**
 * Returns the start banners that were loaded last, or an empty list if none were loaded since the application started.
 */
export const startBanners = (): readonly AppBannerModel[] => AppBanner.caches.get(POSITION)?.list ?? []

/** Loads the start banners. After a failure or 5 seconds, returns those loaded before, which are usually none. */
export async function loadStartBanners(): Promise<readonly AppBannerModel[]> {
  const late = wait(LONGEST).then(() => Promise.reject(new Error('Loading the start banners timed out')))
  await Promise.race([appBannerProvider(POSITION).future, late]).catch((error) =>
    Logger.network('api_request_failed', 'AppBannerProvider error', error),
  )
  return startBanners()
}
