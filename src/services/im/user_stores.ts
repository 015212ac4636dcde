import { authenticationUIDProvider } from '#/services/state_manager/authentication_state'
import { ImError } from './im_sdk'
import { ImStore } from './im_store'

const stores = new Map<string, ImStore>()

/** Returns the phone's store for a user's messages. */
export function storeOf(userID: string): ImStore {
  const store = stores.get(userID) ?? new ImStore(userID)
  stores.set(userID, store)
  return store
}

/** Returns the store of the signed-in user. */
export async function myStore(): Promise<ImStore> {
  const uid = await authenticationUIDProvider().future
  if (!uid) throw new ImError(0, 'signed out')
  return storeOf(`${uid}`)
}

/** Whether the user of the store is still signed in. */
export const isMine = async (store: ImStore): Promise<boolean> => store === (await optional(myStore()))

/** Resolves with undefined if a store fails. Some browsers store nothing; then only the service has messages. */
export const optional = <T>(work: Promise<T>): Promise<T | undefined> => work.catch(() => undefined)
