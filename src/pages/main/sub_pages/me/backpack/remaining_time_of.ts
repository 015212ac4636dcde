import { formatExpired } from '#/extension/ex_date'
import type { UserPropInfoDto } from '#/model/me/prop'

/** Returns a text that says how long an item can still be worn. */
export const remainingTimeOf = ({ duration, expireTime }: UserPropInfoDto): string =>
  formatExpired(duration === -1 ? -1 : expireTime)
