import { isNative } from './native'

/** Texts under keys, which survive restarts. What is too large for them has a `database`. */
export interface Storage {
  get(key: string): Promise<string | null>
  set(key: string, value: string): Promise<void>
  remove(key: string): Promise<void>
}

interface OpenStorage extends Storage {
  keys(): Promise<readonly string[]>
}

const browserStorage = (prefix: string): OpenStorage => ({
  get: async (key) => localStorage.getItem(prefix + key),
  set: async (key, value) => localStorage.setItem(prefix + key, value),
  remove: async (key) => localStorage.removeItem(prefix + key),
  keys: async () =>
    Object.keys(localStorage)
      .filter((key) => key.startsWith(prefix))
      .map((key) => key.slice(prefix.length)),
})

// A plug-in answers to any name, also to "then": no promise may hold one itself.
const preferencesPlugin = () => import('@capacitor/preferences')
const capacitorPreferences: OpenStorage = {
  get: async (key) => (await (await preferencesPlugin()).Preferences.get({ key })).value,
  set: async (key, value) => (await preferencesPlugin()).Preferences.set({ key, value }),
  remove: async (key) => (await preferencesPlugin()).Preferences.remove({ key }),
  keys: async () => (await (await preferencesPlugin()).Preferences.keys()).keys,
}

const keyStorePlugin = () => import('@aparajita/capacitor-secure-storage')
const capacitorKeyStore: Storage = {
  get: async (key) => (await (await keyStorePlugin()).SecureStorage.get(key, false)) as string | null,
  set: async (key, value) => (await keyStorePlugin()).SecureStorage.set(key, value, false),
  remove: async (key) => void (await (await keyStorePlugin()).SecureStorage.remove(key)),
}

export const preferences: OpenStorage = isNative ? capacitorPreferences : browserStorage('vomo.')

/** The phone's encrypted key store. A browser has none, so there it is for development only. */
export const protectedStorage: Storage = isNative ? capacitorKeyStore : browserStorage('vomo.protected.')
