import { formatExpired } from '#/extension/ex_date'
import type { UserPropInfoDto } from '#/model/me/prop'

/** Returns a text that says how long the user can still wear an item, such as "3 Days" or "Perpetually valid". */
export const remainingTimeOf = ({ duration, expireTime }: UserPropInfoDto): string =>
  formatExpired(duration === -1 ? -1 : expireTime)
