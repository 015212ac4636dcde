import { isLongId, readJson } from '#/utils/read_json'

/** How the values of a field are read from JSON, and printed. A record class is the kind of its own values. */
export interface Kind<T> {
  read(json: unknown): T
  /** The text form, where it isn't the usual one. */
  show?(value: T): string
  /** The key in JSON, where it isn't the field's name. */
  key?: string
}
interface RecordClass<R> {
  new (values: never): R
  read(json: unknown): unknown
}
export type Field = Kind<any> | RecordClass<any>
export type ValueOf<F> = F extends RecordClass<infer R> ? R : F extends Kind<infer T> ? T : never

// Single values. No kind takes the place of another: "7" is no number, and 1 no boolean.

const scalar = <T>(name: string, type: string, convert = (value: T) => value): Kind<T> => ({
  read: (json) => (typeof json === type ? convert(json as T) : wrong(name, json)),
})
const shortInt = scalar<number>('integer', 'number', (n) => Math.trunc(n) + 0) // + 0 makes -0 a plain 0
export const int: Kind<number> = { read: (json) => (isLongId(json) ? (json as never) : shortInt.read(json)) }
export const real: Kind<number> = {
  ...scalar<number>('real', 'number'),
  show: (n) => (/^-?\d+$/.test(`${n}`) ? `${n}.0` : `${n}`),
}
export const text = scalar<string>('text', 'string')
export const bool = scalar<boolean>('boolean', 'boolean')

/** Any value, as the JSON has it. */
export const anyJson: Kind<unknown> = { read: (json) => json, show: showJson }
export const jsonObject: Kind<Readonly<Record<string, unknown>>> = {
  read: (json) => (isObject(json) ? Object.freeze({ ...json }) : wrong('object', json)),
  show: showJson,
}

/** A value as it is, or as a text of JSON. */
export const maybeJsonText = <F extends Field>(field: F): Kind<ValueOf<F>> => ({
  read: (json) => field.read(typeof json === 'string' ? readJson(json) : json) as ValueOf<F>,
})

/** The members of an enumeration with their wire values, and the kind of the fields that hold one of them. */
export function enumOf<const E extends Record<string, string | number>>(
  name: string,
  members: E,
): E & Kind<E[keyof E]> {
  const names = Object.keys(members)
  const wires = Object.values(members)
  return {
    ...members,
    read(json) {
      if (json === null) throw new RangeError(`A value must be provided. Supported values: ${wires.join(', ')}`)
      if (!wires.includes(json as never))
        throw new RangeError(`\`${json}\` is not one of the supported values: ${wires.join(', ')}`)
      return json as E[keyof E]
    },
    show: (wire) => `${name}.${names[wires.indexOf(wire)]}`,
  }
}

// Values made of others

/** A value that has a stand-in for when the JSON has none. */
export const or = <F extends Field, D>(field: F, absent: D): Kind<ValueOf<F> | D> => ({
  read: (json) => (json === null ? absent : field.read(json)),
  show: (value) => show(field, value),
})
/** A value that may be null. */
export const opt = <F extends Field>(field: F) => or(field, null)

let leaveOut: ((error: unknown) => void) | undefined
/** Reads a reply or a push. Its lists leave out items that can't be read, and report each of them. */
export function readAround<T>(read: () => T, report: (error: unknown) => void): T {
  const before = leaveOut
  leaveOut = report
  try {
    return read()
  } finally {
    leaveOut = before
  }
}

/**
 * A list to show: it lacks items that can't be read. An editor that saves the whole list back must check `isComplete`
 * first, or it deletes them. If items are known by their place, use `placedList`.
 */
export const list = <F extends Field>(item: F): Kind<readonly ValueOf<F>[]> => ({
  read(json) {
    const all = readItems(item, json)
    const items = all.filter((one) => one !== unreadable) as ValueOf<F>[]
    if (items.length < all.length) counts.set(items, all.length)
    return Object.freeze(items)
  },
  show: (items) => `[${items.map((one) => show(item, one)).join(', ')}]`,
})

/** A list without which its record is useless, like that of a page. Fails if none of its items can be read. */
export const mainList = <F extends Field>(item: F): Kind<readonly ValueOf<F>[]> => ({
  ...list(item),
  read(json) {
    const items = list(item).read(json)
    if (!items.length && countInReply(items)) item.read((json as unknown[])[0])
    return items
  },
})

/**
 * A list whose items are known by their place, like seats or ranks. `standIn` gives what takes the place of an item that
 * can't be read. Fails if none can.
 */
export const placedList = <F extends Field, S>(
  item: F,
  standIn: (place: number) => S,
): Kind<readonly (ValueOf<F> | S)[]> => ({
  ...list(item),
  read(json) {
    const all = readItems(item, json)
    if (all.length && all.every((one) => one === unreadable)) item.read((json as unknown[])[0])
    return Object.freeze(all.map((one, place) => (one === unreadable ? standIn(place) : one)))
  },
})

const unreadable = Symbol('unreadable')
function readItems<F extends Field>(item: F, json: unknown): (ValueOf<F> | typeof unreadable)[] {
  if (!Array.isArray(json)) return wrong('list', json)
  return json.map((one) => {
    try {
      return item.read(one) as ValueOf<F>
    } catch (error) {
      if (!leaveOut) throw error
      leaveOut(error)
      return unreadable
    }
  })
}

const counts = new WeakMap<readonly unknown[], number>()
/** The number of items that came, including those that couldn't be read. */
export const countInReply = (items: readonly unknown[]): number => counts.get(items) ?? items.length

/** Whether all items that came could be read. Ask it of the list as it was read, since copies don't know. */
export const isComplete = (items: readonly unknown[]): boolean => countInReply(items) === items.length

/** A value whose key in JSON isn't the field's name. */
export const key = <F extends Field>(name: string, field: F): Kind<ValueOf<F>> => ({
  read: (json) => field.read(json) as ValueOf<F>,
  show: (value) => show(field, value),
  key: name,
})

// Records

type Schema = Readonly<Record<string, Field>>
type Values<S> = { readonly [K in keyof S]: ValueOf<S[K]> }
type Nullable<V> = { [K in keyof V]: null extends V[K] ? K : never }[keyof V]
/** What a constructor takes: a field that may hold null may be left out. */
type Given<V> = Omit<V, Nullable<V>> & Partial<Pick<V, Nullable<V>>>

interface Methods<V> {
  /** The same record with other values in some fields. */
  copyWith(changes: Partial<V>): this
  /** Whether the other is a record of the same class with equal values. */
  equals(other: unknown): boolean
  /** All keys in the order of the fields, nulls included. It reads back equal. */
  toJSON(): object
}
interface Base<S> {
  new (values: Given<Values<S>>): Methods<Values<S>> & Values<S>
  /** Reads a record whole, or throws an error that leads to the field that is wrong. */
  fromJson<R>(this: new (values: any) => R, json: unknown): R
  read(json: unknown): unknown
}

interface RecordField {
  name: string
  kind: Field
  key: string
}

/** How a record takes one of its values: from other values, or from JSON. */
type Take = (values: Record<string, unknown>, field: RecordField) => unknown

const given: Take = (values, { name }) => {
  const value = values[name] ?? null
  return Array.isArray(value) && !Object.isFrozen(value) ? Object.freeze([...value]) : value
}
const read: Take = (json, { kind, key }) => kind.read(json[key] ?? null)

/**
 * The base class of a record: `class Seat extends record('Seat', { position: int, user: opt(User) }) {}`. A rule that
 * belongs to it is a method of the class.
 */
export function record<S extends Schema>(name: string, schema: S): Base<S> {
  const fields = Object.entries(schema).map(([name, kind]) => ({
    name,
    kind,
    key: ('key' in kind && kind.key) || name,
  }))

  return class extends AnyRecord {
    static fromJson(json: unknown) {
      return isObject(json) ? new this(json, read) : wrong(name, json)
    }
    static read(json: unknown) {
      return this.fromJson(json)
    }

    constructor(values: Record<string, unknown>, take = given) {
      super()
      for (const field of fields) {
        try {
          this[field.name] = take(values, field)
        } catch (error) {
          if (!(error instanceof RangeError))
            (error as Error).message = `${name}.${field.name}: ${(error as Error).message}`
          throw error
        }
      }
      Object.freeze(this)
    }
    copyWith(changes: object) {
      return new (this.constructor as any)({ ...this, ...changes })
    }
    toJSON() {
      return Object.fromEntries(fields.map(({ name, key }) => [key, this[name]]))
    }
    override toString() {
      return `${name}(${fields.map((field) => `${field.name}: ${show(field.kind, this[field.name])}`).join(', ')})`
    }
  } as any
}

/** The base class of a record that equals only itself: each reading of a reply is news. */
export function plainRecord<S extends Schema>(name: string, schema: S): Base<S> {
  const Plain = record(name, schema)
  Plain.prototype.equals = function (other: unknown) {
    return this === other
  }
  return Plain
}

class AnyRecord {
  [field: string]: unknown
  equals(other: unknown): boolean {
    return other === this || (other?.constructor === this.constructor && haveEqualEntries(this, other as AnyRecord))
  }
}

/** Equality by content through records, lists and JSON objects; everything else by identity. */
export function equal(a: any, b: any): boolean {
  if (a === b || (a !== a && b !== b)) return true
  if (a instanceof AnyRecord) return a.equals(b)
  const isJson = (Array.isArray(a) && Array.isArray(b)) || (isPlain(a) && isPlain(b))
  return isJson && haveEqualEntries(a, b)
}
function haveEqualEntries(a: any, b: any): boolean {
  const keys = Object.keys(a)
  return keys.length === Object.keys(b).length && keys.every((key) => Object.hasOwn(b, key) && equal(a[key], b[key]))
}

function show(field: Field, value: unknown): string {
  return value !== null && 'show' in field && field.show ? field.show(value) : `${value}`
}
function showJson(json: unknown): string {
  if (Array.isArray(json)) return `[${json.map(showJson).join(', ')}]`
  if (!isPlain(json)) return `${json}`
  const entries = Object.entries(json).map(([key, value]) => `${key}: ${showJson(value)}`)
  return `{${entries.join(', ')}}`
}

function isObject(value: unknown): value is Record<string, unknown> {
  return typeof value === 'object' && value !== null && !Array.isArray(value)
}
/** Tells JSON objects from dates, elements and the like. */
const isPlain = (value: unknown): value is Record<string, unknown> =>
  isObject(value) && Object.getPrototypeOf(value) === Object.prototype

function wrong(wanted: string, json: unknown): never {
  const given = json === null ? 'null' : Array.isArray(json) ? 'list' : typeof json
  throw new TypeError(`${wanted} wanted, ${given} given`)
}
