import { formatExpired } from '#/extension/ex_date'
import type { UserPropInfoDto } from '#/model/me/prop'

/** How long a prop can still be worn. */
export const timeOf = ({ duration, expireTime }: UserPropInfoDto): string =>
  formatExpired(duration === -1 ? -1 : expireTime)
