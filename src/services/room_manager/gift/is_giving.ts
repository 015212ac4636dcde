import { Ongoing } from '#/state/ongoing'

/** Whether the user is busy giving gifts. Badges that he wins and lucky bags that he may open show when he has ended. */
export const isGivingProvider = Ongoing.provider('isGivingProvider', { keepAlive: true })
