import type { Kind, ValueOf } from '#/model/record'

export { anyJson, bool, int, list, opt, or, real, text } from '#/model/record'
export { DAY, HOUR, MINUTE } from '#/utils/time'

/** A user as others see them. Features add their own fields. */
export interface User {
  uid: number
  userNo: number
  nick: string
  avatar: string
  gender: number
  [more: string]: unknown
}
export const users = new Map<number, User>()

type Takes = Record<string, Kind<unknown>>
type Call<T> = { readonly [K in keyof T]: ValueOf<T[K]> } & { readonly user: User }
type Work<T> = (call: Call<T>) => unknown

/**
 * Declares an endpoint: its path, its parameters, and its function, whose result becomes the `data` of the response.
 */
const declare =
  (method: string) =>
  <T extends Takes>(path: string, takes: T, work: Work<T>): void => {
    const name = `${method} ${path}`
    if (endpoints.has(name)) throw new Error(`${name} is declared twice`)
    endpoints.set(name, { takes, work })
  }
const endpoints = new Map<string, { takes: Takes; work: Work<any> }>()
export const get = declare('GET')
export const post = declare('POST')
/** Declares a call over the long link. */
export const rpc = declare('RPC')

export class Refusal extends Error {
  constructor(
    message: string,
    readonly code: number,
  ) {
    super(message)
  }
}
/** Ends a call with an error message. Codes below 600 mean a fault in the request, and are also the HTTP status. */
export function refuse(message: string, code = 1000): never {
  throw new Refusal(message, code)
}

/** Runs an endpoint for a user. Without a `uid`, only endpoints that don't read `user` work. */
export function run(name: string, given: Record<string, unknown>, uid = 0): unknown {
  const { takes, work } = endpoints.get(name) ?? refuse(`${name} has no endpoint yet`, 404)
  const call: Record<string, unknown> = {
    get user() {
      return users.get(uid) ?? refuse('Please sign in again', 8011)
    },
  }
  for (const [key, kind] of Object.entries(takes)) {
    try {
      call[key] = read(kind, given[key] ?? null, name.startsWith('GET'))
    } catch (error) {
      refuse(`${name}: ${key}: ${(error as Error).message}`, 400)
    }
  }
  return work(call as never)
}
/** Reads one parameter. In the address of a request, numbers and booleans are text. */
function read(kind: Kind<unknown>, value: unknown, inAddress: boolean): unknown {
  try {
    return kind.read(value)
  } catch (error) {
    if (!inAddress || typeof value !== 'string') throw error
    return kind.read(JSON.parse(value))
  }
}

/** The address at which the peer runs. It is known after the start. */
export let origin = ''
/** Further origins from which the application may send requests: the Android package, and `npm run dev`. */
export const applications = ['https://localhost', 'http://localhost:5173']
export const setOrigin = (next: string) => {
  origin = next
}

/** Returns the address of a picture that shows one letter or emoji. */
export const picture = (letter: string) => `${origin}/picture/${letter}.svg`
/** Returns the address of a picture that the application ships. */
export const asset = (name: string) => `${origin}/assets/images/${name}`

/** Returns one page of a list. The first page has the number 1. */
export const page = <T>(items: readonly T[], pageNum: number, size = 20): T[] =>
  items.slice((pageNum - 1) * size, pageNum * size)

let shift = 0
/** The server's time in milliseconds. Tests can shift it. */
export const now = () => Date.now() + shift
export const shiftClock = (ms: number) => {
  shift += ms
}

const fillers = [
  () => {
    shift = 0
  },
]
/** Registers a function that fills a part of the data. It runs at the start and at each reset. */
export const onReset = (fill: () => void) => {
  fillers.push(fill)
}
export const reset = () => {
  for (const fill of fillers) fill()
}

/**
 * Creates a table. Each row is made on its first use, and deleted at a reset: `const purse = table((uid: number) => ({
 * coins: 0 }))`.
 */
export function table<K, V>(make: (key: K) => V): (key: K) => V {
  const rows = new Map<K, V>()
  onReset(() => rows.clear())
  return (key) => {
    const row = rows.get(key) ?? make(key)
    rows.set(key, row)
    return row
  }
}
