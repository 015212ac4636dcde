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
 * Number of characters after which a new file is begun. In a browser, the whole file is written again whenever a line is
 * added.
 */
const LONGEST_FILE = 100_000

const today = () => new Date().toISOString().slice(0, 10)

/** The file to which lines are added, and its length. It is replaced on the next day, or when it is too long. */
let current = { day: '', path: '', length: 0 }
let waiting = ''
let isWatched = false
/** Runs file operations one after the other, so that none overwrites what another has just written. */
const fileQueue = makeTaskQueue()

async function flush(): Promise<void> {
  const text = waiting
  waiting = ''
  if (!text) return
  const day = today()
  if (current.day !== day || current.length > LONGEST_FILE)
    current = { day, path: `${FOLDER}/${day}_${Date.now()}.log`, length: 0 }
  current.length += text.length
  await files.append(current.path, text)
}

/** Returns the paths of today's files, oldest first. Further lines go to another file. */
async function closeToday(): Promise<string[]> {
  await flush()
  current.day = ''
  const names = (await files.list(FOLDER)).map(({ name }) => name)
  return names
    .filter((name) => name.startsWith(today()))
    .sort()
    .map((name) => `${FOLDER}/${name}`)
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
/** Passes today's log to `send`. If it is accepted, deletes it, except for lines written meanwhile. */
async function deliver(send: Send): Promise<boolean> {
  const paths = await fileQueue(closeToday)
  const log = (await Promise.all(paths.map(files.read))).join('')
  if (!log || !(await send(log))) return false
  await fileQueue(() => Promise.allSettled(paths.map(files.remove)))
  return true
}
