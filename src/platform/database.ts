import { type DBSchema, type IDBPDatabase, openDB } from 'idb'
import { wait } from '#/utils/wait'

/** Calls reject if a database isn't open after this many milliseconds. */
const OPEN_TIMEOUT = 3000

/**
 * Returns a function that opens an IndexedDB database, or returns the open one. It is opened again after an error, or
 * if the web view has closed it. While it can't be opened, calls reject.
 * @param upgrade Creates the object stores of a new version.
 * @param prepare Runs each time the database has been opened.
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
      const silence = wait(OPEN_TIMEOUT).then(() =>
        Promise.reject(new Error(`The database ${name} did not open in time`)),
      )
      silence.catch(() => {})
      tries = [opening, silence]
    }
    return Promise.race(tries)
  }
}
