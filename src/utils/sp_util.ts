import { bool, type Field, int, type Kind, list, text, type ValueOf } from '#/model/record'
import { preferences } from '#/platform/storage'

/**
 * Returns a function that reads a preference. It never rejects: if the preference is missing or damaged, it returns
 * `absent`, so that the application can always start.
 */
const reader =
  <T>(kind: Kind<T>) =>
  async (key: string, absent: T): Promise<T> => {
    try {
      const stored = await preferences.get(key)
      return stored === null ? absent : kind.read(JSON.parse(stored))
    } catch {
      return absent
    }
  }

const succeeds = (work: Promise<void>): Promise<boolean> =>
  work.then(
    () => true,
    () => false,
  )
const write = (key: string, value: unknown) => succeeds(preferences.set(key, JSON.stringify(value)))
const getInt = reader(int)

/**
 * Preferences: small values with text keys. No method rejects. Methods that write resolve with whether it has worked.
 */
export const SpUtil = {
  getString: reader(text),
  getBool: reader(bool),
  getInt: (key: string) => getInt(key, 0),
  getStringList: reader(list(text)),
  getRecord: <F extends Field>(key: string, field: F) =>
    reader<ValueOf<F> | undefined>({ read: (json) => field.read(json) as ValueOf<F> })(key, undefined),
  setRecord: (key: string, value: object) => write(key, value),
  setString: (key: string, value: string) => write(key, value),
  setBool: (key: string, value: boolean) => write(key, value),
  setInt: (key: string, value: number) => write(key, value),
  setStringList: (key: string, value: readonly string[]) => write(key, value),
  removeKey: (key: string) => succeeds(preferences.remove(key)),
  removeAll: (names: RegExp) =>
    succeeds(
      preferences.keys().then(async (keys) => {
        for (const key of keys) if (names.test(key)) await preferences.remove(key)
      }),
    ),
}
