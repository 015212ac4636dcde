import { facade } from './endpoint'
import { account } from './user/account'
import { membership } from './user/membership'
import { relations } from './user/relations'
import { wallet } from './user/wallet'

export const UserApi = facade('UserApi', { ...account, ...relations, ...wallet, ...membership })
