import { isNative } from './native'

/** Texts under keys, which survive restarts. */
export interface Storage {
  get(key: string): Promise<string | null>
  set(key: string, value: string): Promise<void>
  remove(key: string): Promise<void>
}

const browserStorage = (prefix: string): Storage => ({
  get: async (key) => localStorage.getItem(prefix + key),
  set: async (key, value) => localStorage.setItem(prefix + key, value),
  remove: async (key) => localStorage.removeItem(prefix + key),
})

const capacitorPreferences: Storage = {
  get: async (key) => (await (await import('@capacitor/preferences')).Preferences.get({ key })).value,
  set: async (key, value) => (await import('@capacitor/preferences')).Preferences.set({ key, value }),
  remove: async (key) => (await import('@capacitor/preferences')).Preferences.remove({ key }),
}

const keyStore = async () => (await import('@aparajita/capacitor-secure-storage')).SecureStorage
const capacitorKeyStore: Storage = {
  get: async (key) => (await (await keyStore()).get(key, false)) as string | null,
  set: async (key, value) => (await keyStore()).set(key, value, false),
  remove: async (key) => void (await (await keyStore()).remove(key)),
}

export const preferences: Storage = isNative ? capacitorPreferences : browserStorage('vomo.')

/** The phone's encrypted key store. A browser has none, so there it is for development only. */
export const protectedStorage: Storage = isNative ? capacitorKeyStore : browserStorage('vomo.protected.')
