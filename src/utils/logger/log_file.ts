import { files } from '#/platform/files'
import { lifecycle } from '#/platform/lifecycle'
import { makeTaskQueue } from '#/utils/async_tasks'
import { DAY } from '#/utils/time'

const FOLDER = 'logs'
/** Milliseconds for which lines are collected before they are written to the file together. */
const DELAY = 2000
const LONGEST_AGE = 3 * DAY
const LARGEST_SIZE = 20 * 1024 * 1024

/**
 * Number of characters after which a new file begins. In a browser, the whole file is stored again whenever a line is
 * added.
 */
const LONGEST_FILE = 100_000

/** Returns the start of the paths of today's files. */
const today = () => `${FOLDER}/${new Date().toISOString().slice(0, 10)}`

/** The file to which lines are added. */
let current = { path: '', length: 0 }
let waiting = ''
let isWatched = false
/** Runs file operations one after the other, so that none overwrites what another has just written. */
const fileQueue = makeTaskQueue()

async function flush(): Promise<void> {
  const text = waiting
  waiting = ''
  if (!text) return
  if (!current.path.startsWith(today()) || current.length > LONGEST_FILE)
    current = { path: `${today()}_${Date.now()}.log`, length: 0 }
  current.length += text.length
  await files.append(current.path, text)
}

async function trim(): Promise<void> {
  const newestFirst = [...(await files.list(FOLDER))].sort((a, b) => b.lastModified - a.lastModified)
  let total = 0
  for (const { name, size, lastModified } of newestFirst) {
    total += size
    if (total > LARGEST_SIZE || Date.now() - lastModified > LONGEST_AGE) await files.remove(`${FOLDER}/${name}`)
  }
}

/** Queues a file operation. Ignores its failure, since logging that would start the next file operation. */
const saveLater = (task: () => Promise<void>) => void fileQueue(task).catch(() => {})

/**
 * The log files on the phone. Files that are older than 3 days or exceed 20 MB in total are deleted when the application
 * goes to the background.
 */
export const logFile = {
  write(text: string): void {
    if (!waiting) setTimeout(() => saveLater(flush), DELAY)
    waiting += text
    if (isWatched) return
    isWatched = true
    lifecycle.listen((state) => {
      if (state === 'paused') saveLater(() => flush().then(trim))
    })
  },

  /**
   * Passes today's log to `send`. If it is accepted, resolves with true and deletes it. Parallel calls share one
   * delivery.
   */
  deliver(send: Send): Promise<boolean> {
    delivery ??= deliver(send).finally(() => {
      delivery = undefined
    })
    return delivery
  },
}

type Send = (log: string) => Promise<boolean>
let delivery: Promise<boolean> | undefined
/** Passes today's log to `send`. If it is accepted, deletes it from the files, except for lines written meanwhile. */
async function deliver(send: Send): Promise<boolean> {
  await fileQueue(flush)
  const all = (await files.list(FOLDER)).map(({ name }) => `${FOLDER}/${name}`)
  const paths = all.filter((path) => path.startsWith(today())).sort()
  const logs = await Promise.all(paths.map(async (path) => (await files.read(path)) ?? ''))
  if (!logs.join('') || !(await send(logs.join('')))) return false
  await fileQueue(async () => {
    for (const [i, path] of paths.entries())
      await files.write(path, ((await files.read(path)) ?? '').slice(logs[i]!.length))
  })
  return true
}
