import type { LongLinkMsg } from '../../model/long_link/long_link_msg'
import { authenticationUIDProvider } from '../state_manager/authentication_state'

export const isMe = (uid: unknown): boolean => !!uid && uid === authenticationUIDProvider().value

/** Some pushes are for the listed users only. */
export const isOnlyForMe = ({ toType, ids }: LongLinkMsg): boolean =>
  toType === 'EXCLUDE_OTHER' && (ids?.includes(`${authenticationUIDProvider().value}`) ?? false)
export const isForMe = (message: LongLinkMsg): boolean =>
  message.toType === 'EXCLUDE_OTHER' ? isOnlyForMe(message) : message.toType !== 'EXCLUDE_ONESELF'
