import { DynamicDetailPageRoute, NewDynamicDetailPageRoute } from '#/router/routes'

/** Label of the moments that are activities. These have their own page. */
export const ACTIVITY = 6

/** Returns the address of a moment's page: `router.push(DetailPageRoute(moment))`. */
export const DetailPageRoute = ({ id, label }: { id: number; label?: number | null }): string =>
  (label === ACTIVITY ? DynamicDetailPageRoute : NewDynamicDetailPageRoute)({ id })
