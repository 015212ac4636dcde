import 'fake-indexeddb/auto'
import { forceCloseDatabase } from 'fake-indexeddb'
import { type IDBPDatabase, openDB, unwrap } from 'idb'
import { expect, test, vi } from 'vitest'
import { database } from './database'

type Notes = { notes: { key: string; value: string } }
const create = (database: IDBPDatabase<Notes>) => void database.createObjectStore('notes')

test('calls reject while a database can’t be opened, and succeed as soon as it can', async () => {
  vi.useFakeTimers({ toFake: ['setTimeout'] })
  const other = await openDB('held', 1)
  const box = database<Notes>('held', 2, create)
  const first = expect(box()).rejects.toThrow('in time')
  await vi.advanceTimersByTimeAsync(3000)
  await first
  await expect(box()).rejects.toThrow('in time')
  vi.useRealTimers()
  other.close()
  await vi.waitFor(async () => expect(await box()).toBeDefined())
})

test('a window that has the database open doesn’t block the upgrade in a window of a newer release', async () => {
  const older = database<Notes>('shared', 1, create)
  await (await older()).put('notes', 'kept', 'a')
  const newer = database<Notes>('shared', 2, () => {})
  expect(await (await newer()).get('notes', 'a')).toBe('kept')
  await expect(older()).rejects.toThrow('version') // the older code doesn't know the new format
})

test('a database that the web view has closed is opened again', async () => {
  const box = database<Notes>('closed', 1, create)
  await (await box()).put('notes', 'kept', 'a')
  forceCloseDatabase(unwrap(await box()) as never)
  await vi.waitFor(async () => expect(await (await box()).get('notes', 'a')).toBe('kept'))
})
