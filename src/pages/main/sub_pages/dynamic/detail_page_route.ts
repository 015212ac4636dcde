import { DynamicDetailPageRoute, NewDynamicDetailPageRoute } from '#/router/routes'

/** The label of an activity, which has a page of its own. */
export const ACTIVITY = 6

/** Where a moment is shown: `router.push(DetailPageRoute(moment))`. */
export const DetailPageRoute = ({ id, label }: { id: number; label?: number | null }): string =>
  (label === ACTIVITY ? DynamicDetailPageRoute : NewDynamicDetailPageRoute)({ id })
