import type { Kind } from '#/model/record'
import { database } from '#/platform/database'

const openDatabase = database<{ values: { key: string; value: object } }>(
  'vomo',
  1,
  (database) => void database.createObjectStore('values'),
)

/** Stores JSON objects by key, for values that are too large for `SpUtil`. Only `get` never rejects. */
export const StorageUtil = {
  async put(key: string, value: object): Promise<void> {
    await (await openDatabase()).put('values', JSON.parse(JSON.stringify(value)), key)
  },

  /** Returns undefined if nothing is stored under this key, if it doesn't match `kind`, or if it can't be read. */
  async get<T>(key: string, kind: Kind<T>): Promise<T | undefined> {
    try {
      return kind.read(await (await openDatabase()).get('values', key))
    } catch {}
  },

  async deleted(key: string): Promise<void> {
    await (await openDatabase()).delete('values', key)
  },

  async removeAll(names: RegExp): Promise<void> {
    for (const key of await (await openDatabase()).getAllKeys('values'))
      if (names.test(key)) await StorageUtil.deleted(key)
  },
}
