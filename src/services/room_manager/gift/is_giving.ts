import { Ongoing } from '#/state/ongoing'

/**
 * True while a gift is being sent, or the button to send it again is shown. Pop-ups, such as lucky bags, wait until it
 * is false.
 */
export const isGivingProvider = Ongoing.provider('isGivingProvider', { keepAlive: true })
