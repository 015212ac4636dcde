import { authenticationUIDProvider } from '#/services/state_manager/authentication_state'
import { ImError } from './im_sdk'
import { ImStore } from './im_store'

const stores = new Map<string, ImStore>()

/** Returns the store on this phone for the messages of the account `userID`. */
export function storeOf(userID: string): ImStore {
  const store = stores.get(userID) ?? new ImStore(userID)
  stores.set(userID, store)
  return store
}

/** Returns the store of the signed-in user. Rejects if nobody is signed in. */
export async function myStore(): Promise<ImStore> {
  const uid = await authenticationUIDProvider().future
  if (!uid) throw new ImError(0, 'signed out')
  return storeOf(`${uid}`)
}

/** Whether the user of the store is still signed in. */
export const isMine = async (store: ImStore): Promise<boolean> => store === (await optional(myStore()))

/** Ignores the failure of a store, and resolves with undefined then. Some browsers can't store anything. */
export const optional = <T>(work: Promise<T>): Promise<T | undefined> => work.catch(() => undefined)
