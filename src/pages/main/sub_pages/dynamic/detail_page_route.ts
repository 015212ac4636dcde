import { DynamicDetailPageRoute, NewDynamicDetailPageRoute } from '#/router/routes'

/** `label` of the posts that are activities, which other users can join. They have a page of their own. */
export const ACTIVITY = 6

/** Returns the address of a post's page, for `router.push`. Activities have a different page than other posts. */
export const DetailPageRoute = ({ id, label }: { id: number; label?: number | null }): string =>
  (label === ACTIVITY ? DynamicDetailPageRoute : NewDynamicDetailPageRoute)({ id })
