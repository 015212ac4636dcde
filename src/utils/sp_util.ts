import { bool, int, type Kind, list, text } from '../model/record'
import { preferences } from '../platform/storage'

const reader =
  <T>(kind: Kind<T>) =>
  async (key: string, absent: T): Promise<T> => {
    const stored = await preferences.get(key).catch(() => null)
    return stored === null ? absent : kind.read(JSON.parse(stored))
  }

const write = (key: string, value: unknown) => preferences.set(key, JSON.stringify(value))
const getInt = reader(int)

/** The preferences: small values under text keys, each of one type. */
export const SpUtil = {
  getString: reader(text),
  getBool: reader(bool),
  getInt: (key: string) => getInt(key, 0),
  getStringList: reader(list(text)),
  setString: (key: string, value: string) => write(key, value),
  setBool: (key: string, value: boolean) => write(key, value),
  setInt: (key: string, value: number) => write(key, value),
  setStringList: (key: string, value: readonly string[]) => write(key, value),
  removeKey: (key: string) => preferences.remove(key),
}
