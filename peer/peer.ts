import type { Kind, ValueOf } from '#/model/record'

export { anyJson, bool, int, list, opt, or, real, text } from '#/model/record'
export { DAY, HOUR, MINUTE } from '#/utils/time'

/** An account as everybody sees it. Features add their own fields. */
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

/** Declares an endpoint: its path, what it takes, and what it does. The result is the reply's `data`. */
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
/** A call over the long link. */
export const rpc = declare('RPC')

export class Refusal extends Error {
  constructor(
    message: string,
    readonly code: number,
  ) {
    super(message)
  }
}
/** Ends a call with a message for the user. Codes below 600 are for faults, and are the HTTP status too. */
export function refuse(message: string, code = 1000): never {
  throw new Refusal(message, code)
}

/** Runs an endpoint for an account, or for nobody as long as it doesn't look at its `user`. */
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
/** In an address, numbers and booleans are text. */
function read(kind: Kind<unknown>, value: unknown, inAddress: boolean): unknown {
  try {
    return kind.read(value)
  } catch (error) {
    if (!inAddress || typeof value !== 'string') throw error
    return kind.read(JSON.parse(value))
  }
}

/** Where the peer is reached, for the addresses that it gives out. */
export let origin = ''
/** Further origins of the application, which may send requests: its Android package, and `npm run dev`. */
export const applications = ['https://localhost', 'http://localhost:5173']
export const setOrigin = (next: string) => {
  origin = next
}

/** A picture of one letter or emoji. */
export const picture = (letter: string) => `${origin}/picture/${letter}.svg`
/** One of the pictures that the application carries. */
export const asset = (name: string) => `${origin}/assets/images/${name}`

/** One page of a list, counted from 1. */
export const page = <T>(items: readonly T[], pageNum: number, size = 20): T[] =>
  items.slice((pageNum - 1) * size, pageNum * size)

let shift = 0
/** The server's clock in milliseconds. */
export const now = () => Date.now() + shift
export const shiftClock = (ms: number) => {
  shift += ms
}

const fillers = [
  () => {
    shift = 0
  },
]
/** Fills a part of the world, at the start and at each reset. */
export const onReset = (fill: () => void) => {
  fillers.push(fill)
}
export const reset = () => {
  for (const fill of fillers) fill()
}

/** Rows by key, each made on its first use: `const purse = table((uid: number) => ({ coins: 0 }))`. */
export function table<K, V>(make: (key: K) => V): (key: K) => V {
  const rows = new Map<K, V>()
  onReset(() => rows.clear())
  return (key) => {
    const row = rows.get(key) ?? make(key)
    rows.set(key, row)
    return row
  }
}
