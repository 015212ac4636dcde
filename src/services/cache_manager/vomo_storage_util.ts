import type { Kind } from '#/model/record'
import { database } from '#/platform/database'

const box = database<{ values: { key: string; value: object } }>(
  'vomo',
  1,
  (database) => void database.createObjectStore('values'),
)

/** JSON objects under text keys, for what is too large for the preferences. */
export const StorageUtil = {
  async put(key: string, value: object): Promise<void> {
    await (await box()).put('values', JSON.parse(JSON.stringify(value)), key)
  },

  /** Nothing when there is none, or none of this kind. */
  async get<T>(key: string, kind: Kind<T>): Promise<T | undefined> {
    try {
      return kind.read(await (await box()).get('values', key))
    } catch {}
  },

  async deleted(key: string): Promise<void> {
    await (await box()).delete('values', key)
  },

  async removeAll(names: RegExp): Promise<void> {
    for (const key of await (await box()).getAllKeys('values')) if (names.test(key)) await StorageUtil.deleted(key)
  },
}
