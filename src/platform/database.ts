import { type DBSchema, type IDBPDatabase, type OpenDBCallbacks, openDB } from 'idb'
import { wait } from '#/utils/wait'

/** Milliseconds after which calls reject while a database is still opening. They work again as soon as it is open. */
const OPEN_TIMEOUT = 3000

export type Upgrade<S extends DBSchema> = NonNullable<OpenDBCallbacks<S>['upgrade']>

/**
 * Returns a function that returns the open IndexedDB database. It opens the database on the first call, and again after
 * an error or if the web view has closed it. Rejects while the database can't be opened.
 * @param upgrade Creates or changes the object stores for a new version.
 * @param prepare Runs each time the database has been opened, before the first call gets it.
 */
export function database<S extends DBSchema>(
  name: string,
  version: number,
  upgrade: Upgrade<S>,
  prepare: (database: IDBPDatabase<S>) => Promise<void> = async () => {},
): () => Promise<IDBPDatabase<S>> {
  let tries: Promise<IDBPDatabase<S>>[] | undefined
  const open = async () => {
    const database = await openDB<S>(name, version, {
      upgrade,
      terminated: forget,
      // A window of a newer release upgrades the database, and waits until this one has closed it.
      blocking() {
        forget()
        database.close()
      },
    })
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
