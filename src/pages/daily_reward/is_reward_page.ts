import { router } from '#/router/app_router'
import { DailyRewardPageRoute } from '#/router/routes'

/** Whether the page with all missions is open on top. */
export const isRewardPage = () => DailyRewardPageRoute.path.endsWith(`/${router.currentRoutePath}`)
