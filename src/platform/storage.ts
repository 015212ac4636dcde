import { isNative } from './native'

/** Stores texts by key across restarts. For large data, use a `database`. */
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

// These return the module, as a promise can't resolve to a plug-in: its proxy has a `then`, too.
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

/**
 * Storage for secrets like the login token. A phone encrypts it. A browser doesn't, but is meant for development only.
 */
export const protectedStorage: Storage = isNative ? capacitorKeyStore : browserStorage('vomo.protected.')
