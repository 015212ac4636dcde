import { type DBSchema, type IDBPDatabase, openDB } from 'idb'
import { wait } from '#/utils/wait'

/** Milliseconds after which a database that doesn't open counts as failed. */
const OPEN_TIMEOUT = 3000

/**
 * Returns a function that gives a database of the web view. It is opened at the first call, and again after a failure
 * or if the phone has closed it. Calls reject while it doesn't open.
 */
export function database<S extends DBSchema>(
  name: string,
  version: number,
  upgrade: (database: IDBPDatabase<S>) => void,
  prepare: (database: IDBPDatabase<S>) => Promise<void> = async () => {},
): () => Promise<IDBPDatabase<S>> {
  let tries: Promise<IDBPDatabase<S>>[] | undefined
  const open = async () => {
    const database = await openDB<S>(name, version, { upgrade, terminated: forget })
    await prepare(database)
    return database
  }
  const forget = () => {
    tries = undefined
  }
  return () => {
    if (!tries) {
      const opening = open()
      opening.catch(forget)
      const silence = wait(OPEN_TIMEOUT).then(() => Promise.reject(new Error(`The database ${name} is silent`)))
      silence.catch(() => {})
      tries = [opening, silence]
    }
    return Promise.race(tries)
  }
}
