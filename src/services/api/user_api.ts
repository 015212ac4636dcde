import { endpointGroup } from './endpoint'
import { account } from './user/account'
import { membership } from './user/membership'
import { profiles } from './user/profiles'
import { relations } from './user/relations'
import { wallet } from './user/wallet'

export const UserApi = endpointGroup('UserApi', { ...account, ...profiles, ...relations, ...wallet, ...membership })
