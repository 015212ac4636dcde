import { type ComponentType, createElement, type ReactElement } from 'react'
import { dateTime as isoTime } from '#/model/datetime'
import { isLongId } from '#/utils/read_json'
import { delayIdleWork } from '#/utils/wait'
import { lazyPage } from './lazy_page'

/**
 * Reads and writes one parameter of a page in the query of a location. The texts are all values of its key. There are
 * none if the parameter is left out.
 */
export interface Param<Value, Given = Value> {
  read(texts: readonly string[], key: string): Value
  write(value: Given): readonly string[]
}

const single = <T>(parse: (text: string, key: string) => T, print: (value: T) => string = String): Param<T> => ({
  read(texts, key) {
    const text = texts.at(-1)
    if (text === undefined) throw new TypeError(`"${key}" is missing`)
    return parse(text, key)
  },
  write: (value) => [print(value)],
})

export const text = single((text) => text)

export const integer: Param<number> = single((text, key) => {
  if (isLongId(text)) return text as never // a number would lose digits
  const [, sign, digits] = /^\s*([+-]?)(\d+|0x[\da-f]+)\s*$/i.exec(text) ?? []
  const value = Number(digits) * (sign === '-' ? -1 : 1)
  if (!Number.isSafeInteger(value)) throw new TypeError(`"${key}" is not an integer`)
  return value
})

export const real = single(
  (text, key) => {
    if (!/^\s*[+-]?(\d+\.?\d*|\.\d+)(e[+-]?\d+)?\s*$/i.test(text)) throw new TypeError(`"${key}" is not a number`)
    return Number(text)
  },
  (value) => (/^-?\d+$/.test(`${value}`) ? `${value}.0` : `${value}`),
)

export const bool = single((text) => {
  if (text !== 'true' && text !== 'false') throw new TypeError(`Cannot convert "${text}" into a bool.`)
  return text === 'true'
})

export const dateTime = single(isoTime.read, (value) => value.replace('T', ' '))

export const oneOf = <T extends string>(members: Readonly<Record<string, T>>): Param<T> =>
  single((text, key) => {
    const member = Object.values(members).find((member) => member === text)
    if (member === undefined) throw new TypeError(`"${key}" is none of ${Object.values(members).join(', ')}`)
    return member
  })

export const texts: Param<readonly string[]> = { read: (texts) => texts, write: (value) => value }

export const withDefault = <T>(param: Param<T>, absent: T): Param<T, T | null | undefined> => ({
  read: (texts, key) => (texts.length ? param.read(texts, key) : absent),
  write: (value) => (value == null || value === absent ? [] : param.write(value)),
})

/**
 * A parameter that may be left out. An invalid integer counts as left out. Any other invalid value throws an error, and
 * the page doesn't open.
 */
export const optional = <T>(param: Param<T>): Param<T | undefined, T | null | undefined> => ({
  read(texts, key) {
    try {
      return texts.length ? param.read(texts, key) : undefined
    } catch (error) {
      if (param === integer) return undefined
      throw error
    }
  },
  write: (value) => (value == null ? [] : param.write(value)),
})

type Params = Readonly<Record<string, Param<any, any>>>
/** Makes members optional if they may be undefined. `Never` is removed from their types. */
type Loose<V, Never = never> = { [K in keyof V as undefined extends V[K] ? never : K]: V[K] } & {
  [K in keyof V as undefined extends V[K] ? K : never]?: Exclude<V[K], Never>
}
type Given<P extends Params> = Loose<{ [K in keyof P]: Parameters<P[K]['write']>[0] }>
type Props<P extends Params> = Loose<{ [K in keyof P]: ReturnType<P[K]['read']> }, undefined>

/** The declaration of a page. `view` creates the page from the query of a location. */
export interface Route {
  readonly path: string
  readonly plain: boolean
  /** True if links from other applications and websites may open the page. */
  readonly isLinked: boolean
  /** True if analytics count how often the page is opened. */
  readonly isCounted: boolean
  view(query: URLSearchParams): ReactElement
}

interface RouteOptions<P extends Params> {
  /** The page fades in instead of sliding in. */
  plain?: boolean
  /**
   * Returns a React key for the page. If the open page is opened again by `go` or `replace`, it keeps its state and
   * gets the new parameters, unless this key has changed.
   */
  viewKey?: (props: Props<P>) => string
  isLinked?: boolean
  isCounted?: boolean
}

/** Percent-encodes everything but letters, digits, "-", ".", "_" and "~". A space becomes "+". */
const encode = (text: string) =>
  new URLSearchParams([['', text]]).toString().slice(1).replaceAll('*', '%2A').replaceAll('%7E', '~')

/** Declares a page. Returns a function that turns the page's parameters into the location that opens it. */
export function route<P extends Params>(
  path: string,
  params: P,
  fetch: () => Promise<ComponentType<Props<P>>>,
  { plain = false, viewKey, isLinked = false, isCounted = false }: RouteOptions<P> = {},
) {
  const View = lazyPage(() => delayIdleWork(fetch()))
  const fields = Object.entries(params).map(([name, param]) => ({
    name,
    param,
    key: name.replace(/[A-Z]/g, (letter) => `-${letter.toLowerCase()}`),
  }))

  function location(...[given]: {} extends Given<P> ? [Given<P>?] : [Given<P>]): string {
    const values: Readonly<Record<string, unknown>> = given ?? {}
    const pairs = fields.flatMap(({ name, param, key }) =>
      param.write(values[name]).map((text) => (text ? `${key}=${encode(text)}` : key)),
    )
    return pairs.length ? `${path}?${pairs.join('&')}` : path
  }

  function view(query: URLSearchParams): ReactElement {
    const values = fields.map(({ name, param, key }) => [name, param.read(query.getAll(key), key)] as const)
    const props = Object.fromEntries(values.filter(([, value]) => value !== undefined)) as Props<P>
    return createElement(View, { ...props, key: viewKey?.(props) })
  }

  return Object.assign(location, { path, plain, isLinked, isCounted, view, load: View.load })
}

/**
 * Declares a page that links from outside may open, too. Strangers write such links, with any parameters. So a page
 * must be a plain `route` if its parameters can make it pay, publish, link an account or sign out.
 */
export const linkedRoute: typeof route = (path, params, fetch, options) =>
  route(path, params, fetch, { ...options, isLinked: true })
