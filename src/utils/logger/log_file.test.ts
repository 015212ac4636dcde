import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import type { AppLifecycleState } from '#/platform/lifecycle'

const DAY = 86_400_000
const folder = new Map<string, { text: string; lastModified: number }>()
const put = (path: string, text: string) => void folder.set(path, { text, lastModified: Date.now() })
const written = () => [...folder.values()].map(({ text }) => text).filter(Boolean)
let enter: (state: AppLifecycleState) => void
let files: typeof import('#/platform/files').files
let logFile: typeof import('./log_file').logFile

beforeEach(async () => {
  vi.useFakeTimers({ now: Date.UTC(2027, 0, 10, 12) })
  folder.clear()
  vi.resetModules()
  files = (await import('#/platform/files')).files
  const { lifecycle } = await import('#/platform/lifecycle')
  vi.spyOn(files, 'read').mockImplementation(async (path) => folder.get(path)?.text)
  vi.spyOn(files, 'write').mockImplementation(async (path, text) => put(path, text))
  vi.spyOn(files, 'append').mockImplementation(async (path, text) => put(path, (folder.get(path)?.text ?? '') + text))
  vi.spyOn(files, 'remove').mockImplementation(async (path) => void folder.delete(path))
  vi.spyOn(files, 'list').mockImplementation(async (path) =>
    [...folder].map(([name, { text, lastModified }]) => ({
      name: name.slice(path.length + 1),
      size: text.length,
      lastModified,
    })),
  )
  vi.spyOn(lifecycle, 'listen').mockImplementation((hear) => {
    enter = hear
    return () => {}
  })
  logFile = (await import('./log_file')).logFile
})
afterEach(() => {
  vi.useRealTimers()
  vi.restoreAllMocks()
})

test('lines are written in order, and at once when the application goes to the background', async () => {
  logFile.write('a')
  logFile.write('b')
  await vi.advanceTimersByTimeAsync(2000)
  logFile.write('c')
  enter('paused')
  await vi.advanceTimersByTimeAsync(0)
  expect(written()).toEqual(['abc'])
})

test('a long log is divided into files, so that adding a line stays cheap, but is delivered as a whole', async () => {
  const lines = ['a', 'b', 'c'].map((letter) => letter.repeat(60_000))
  for (const line of lines) {
    logFile.write(line)
    await vi.advanceTimersByTimeAsync(2000)
  }
  expect(written()).toEqual([lines[0]! + lines[1]!, lines[2]])
  const send = vi.fn(async () => true)
  await logFile.deliver(send)
  expect(send).toHaveBeenCalledWith(lines.join(''))
  expect(await logFile.deliver(send)).toBe(false)
})

test('a failure to write is ignored, and the next lines are written', async () => {
  vi.mocked(files.append).mockRejectedValueOnce(new Error('full'))
  logFile.write('a')
  await vi.advanceTimersByTimeAsync(2000)
  logFile.write('b')
  await vi.advanceTimersByTimeAsync(2000)
  expect(written()).toEqual(['b'])
})

test('lines that are written during a delivery stay, and after a refused delivery all lines stay', async () => {
  const sent: string[] = []
  const send = (isAccepted: boolean) => async (log: string) => {
    sent.push(log)
    logFile.write('+')
    await vi.advanceTimersByTimeAsync(2000)
    return isAccepted
  }
  expect(await logFile.deliver(send(true))).toBe(false)
  logFile.write('a')
  expect(await logFile.deliver(send(false))).toBe(false)
  expect(await Promise.all([logFile.deliver(send(true)), logFile.deliver(send(true))])).toEqual([true, true])
  expect(sent).toEqual(['a', 'a+'])
  expect(written()).toEqual(['+'])
})

test('old files are deleted, and so are those beyond the size limit', async () => {
  put('logs/old.log', '')
  vi.setSystemTime(Date.now() + 2 * DAY)
  put('logs/large.log', 'x'.repeat(20 * 1024 * 1024))
  vi.setSystemTime(Date.now() + 2 * DAY)
  logFile.write('new')
  enter('paused')
  await vi.advanceTimersByTimeAsync(0)
  expect(written()).toEqual(['new'])
})
