import type { LongLinkMsg } from '#/model/long_link/long_link_msg'
import { authenticationUIDProvider } from '#/services/state_manager/authentication_state'
import { myUserInfoProvider } from '#/services/state_manager/my_user_info'

/** Whether the push is only for listed users (`EXCLUDE_OTHER`), and the signed-in user is one of them. */
export const isOnlyForMe = ({ toType, ids }: LongLinkMsg): boolean =>
  toType === 'EXCLUDE_OTHER' && (ids?.includes(`${authenticationUIDProvider().value}`) ?? false)
export const isForMe = (message: LongLinkMsg): boolean =>
  message.toType === 'EXCLUDE_OTHER' ? isOnlyForMe(message) : message.toType !== 'EXCLUDE_ONESELF'

/**
 * Whether a notice is meant for users from a country: by default, the country of the signed-in user. A notice without
 * countries is for everybody.
 */
export function canShowPrizeNotification(
  { countryCodes }: { readonly countryCodes: readonly string[] | null },
  countryCode = myUserInfoProvider().value?.userBaseInfo.countryCode,
): boolean {
  if (!countryCode || !countryCodes?.length) return true
  return countryCodes.some((code) => code.toLowerCase() === countryCode.toLowerCase())
}
