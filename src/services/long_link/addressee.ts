import type { LongLinkMsg } from '#/model/long_link/long_link_msg'
import { authenticationUIDProvider } from '#/services/state_manager/authentication_state'
import { myUserInfoProvider } from '#/services/state_manager/my_user_info'

/** Returns true if the push is only for listed users (`EXCLUDE_OTHER`) and the signed-in user is in its list. */
export const isOnlyForMe = ({ toType, ids }: LongLinkMsg): boolean =>
  toType === 'EXCLUDE_OTHER' && (ids?.includes(`${authenticationUIDProvider().value}`) ?? false)
export const isForMe = (message: LongLinkMsg): boolean =>
  message.toType === 'EXCLUDE_OTHER' ? isOnlyForMe(message) : message.toType !== 'EXCLUDE_ONESELF'

/**
 * Returns true if a notice is for users from the given country, by default that of the signed-in user. Also true if the
 * notice lists no countries, or if the user's country is unknown.
 */
export function canShowPrizeNotification(
  { countryCodes }: { readonly countryCodes: readonly string[] | null },
  countryCode = myUserInfoProvider().value?.userBaseInfo.countryCode,
): boolean {
  if (!countryCode || !countryCodes?.length) return true
  return countryCodes.some((code) => code.toLowerCase() === countryCode.toLowerCase())
}
