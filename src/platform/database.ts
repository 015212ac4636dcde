import { type DBSchema, type IDBPDatabase, openDB } from 'idb'
import { wait } from '#/utils/wait'

/** Milliseconds after which a database that says nothing counts as none. */
const PATIENCE = 3000

/**
 * A database of the web view, opened at its first use, and anew after a failure or when the phone has closed it. Nobody
 * waits for one that doesn't answer: until it does, each use fails.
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
      const silence = wait(PATIENCE).then(() => Promise.reject(new Error(`The database ${name} is silent`)))
      silence.catch(() => {})
      tries = [opening, silence]
    }
    return Promise.race(tries)
  }
}
