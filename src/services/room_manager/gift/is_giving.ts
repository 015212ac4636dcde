import { Ongoing } from '#/state/ongoing'

/** True while the user is giving gifts. Badges, lucky bags and other pop-ups are shown only after that. */
export const isGivingProvider = Ongoing.provider('isGivingProvider', { keepAlive: true })
