import { overlay } from '#/overlay/overlay'
import type { Stage } from './http_client'

/** Hides the view of `overlay.showLoading` after a failed request, so that it can't block the screen forever. */
export const loadingStage: Stage = async (request, next) => {
  try {
    return await next(request)
  } catch (error) {
    if (!request.isFromWebPage) overlay.hideLoading()
    throw error
  }
}
