import { type ComponentType, createElement, type ReactElement } from 'react'
import { dateTime as isoTime } from '#/model/datetime'
import { isLongId } from '#/utils/read_json'
import { delayIdleWork } from '#/utils/wait'
import { lazyPage } from './lazy_page'

/** How a parameter stands in a location's query: as the texts under its key, none when it is left out. */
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
  if (isLongId(text)) return text as never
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

export const or = <T>(param: Param<T>, absent: T): Param<T, T | null | undefined> => ({
  read: (texts, key) => (texts.length ? param.read(texts, key) : absent),
  write: (value) => (value == null || value === absent ? [] : param.write(value)),
})

/** A malformed integer counts as left out. Any other malformed value is an error. */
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
/** Members that may be undefined may be left out; `Never` is what they can't be when they are there. */
type Loose<V, Never = never> = { [K in keyof V as undefined extends V[K] ? never : K]: V[K] } & {
  [K in keyof V as undefined extends V[K] ? K : never]?: Exclude<V[K], Never>
}
type Given<P extends Params> = Loose<{ [K in keyof P]: Parameters<P[K]['write']>[0] }>
type Props<P extends Params> = Loose<{ [K in keyof P]: ReturnType<P[K]['read']> }, undefined>

/** A page as the router knows it. */
export interface Route {
  readonly path: string
  readonly plain: boolean
  /** Whether links may open it. */
  readonly isLinked: boolean
  /** Whether analytics count how often it is seen. */
  readonly isCounted: boolean
  view(query: URLSearchParams): ReactElement
}

interface RouteOptions<P extends Params> {
  /** Appears without the slide. */
  plain?: boolean
  /** With another key the page starts anew, where it would else go on with its new parameters. */
  viewKey?: (props: Props<P>) => string
  isLinked?: boolean
  isCounted?: boolean
}

/** Percent-encoding of all but letters, digits, "-", ".", "_" and "~"; a space becomes "+". */
const encode = (text: string) =>
  new URLSearchParams([['', text]]).toString().slice(1).replaceAll('*', '%2A').replaceAll('%7E', '~')

/** Declares a page. The result, called with the page's parameters, gives the location that opens it. */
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
 * A page that links may open, too: strangers write them, with any parameters. So a page that pays, publishes, binds or
 * signs out for what its location says is a plain `route`.
 */
export const linkedRoute: typeof route = (path, params, fetch, options) =>
  route(path, params, fetch, { ...options, isLinked: true })
