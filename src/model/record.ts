import { isLongId, readJson } from '#/utils/read_json'

/** A type of field: converts its values from JSON, and to text for logs. A record class is also such a type. */
export interface Kind<T> {
  read(json: unknown): T
  /** Converts a value to text. Without it, String(value) is used. */
  show?(value: T): string
  /** The key in JSON, if it differs from the field's name. */
  key?: string
}
interface RecordClass<R> {
  new (values: never): R
  read(json: unknown): unknown
}
export type Field = Kind<any> | RecordClass<any>
export type ValueOf<F> = F extends RecordClass<infer R> ? R : F extends Kind<infer T> ? T : never

// Single values. They aren't converted: "7" is rejected for a number, and 1 for a boolean.

const scalar = <T>(name: string, type: string, convert = (value: T) => value): Kind<T> => ({
  read: (json) => (typeof json === type ? convert(json as T) : throwWrongType(name, json)),
})
const shortInt = scalar<number>('integer', 'number', (n) => Math.trunc(n) + 0) // + 0 turns -0 into 0
export const int: Kind<number> = { read: (json) => (isLongId(json) ? (json as never) : shortInt.read(json)) }
export const real: Kind<number> = {
  ...scalar<number>('number', 'number'),
  show: (n) => (/^-?\d+$/.test(`${n}`) ? `${n}.0` : `${n}`),
}
export const text = scalar<string>('string', 'string')
export const bool = scalar<boolean>('boolean', 'boolean')

/** Any JSON value, without a check. */
export const anyJson: Kind<unknown> = { read: (json) => json, show: showJson }
export const jsonObject: Kind<Readonly<Record<string, unknown>>> = {
  read: (json) => (isObject(json) ? Object.freeze({ ...json }) : throwWrongType('object', json)),
  show: showJson,
}

/** A value that the server sends either directly or as a string that contains JSON. */
export const maybeJsonText = <F extends Field>(field: F): Kind<ValueOf<F>> => ({
  read: (json) => field.read(typeof json === 'string' ? readJson(json) : json) as ValueOf<F>,
})

/** Creates an enumeration, which is also a field type. `members` maps the names to the values in JSON. */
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

// Types that consist of other types

/** A field with a default value, which is used if the JSON has null or no value. */
export const or = <F extends Field, D>(field: F, absent: D): Kind<ValueOf<F> | D> => ({
  read: (json) => (json === null ? absent : field.read(json)),
  show: (value) => show(field, value),
})
/** A field that may be null or missing in JSON. */
export const opt = <F extends Field>(field: F) => or(field, null)

/** While `readLeniently` runs, lists report unreadable items to this function instead of failing. */
let onUnreadableItem: ((error: unknown) => void) | undefined
/** Runs `read`. Meanwhile, lists skip the items that they can't read, and pass the errors to `report`. */
export function readLeniently<T>(read: () => T, report: (error: unknown) => void): T {
  const before = onUnreadableItem
  onUnreadableItem = report
  try {
    return read()
  } finally {
    onUnreadableItem = before
  }
}

/**
 * A list that skips unreadable items, for lists that are only displayed. Code that edits such a list and saves all of
 * it must check `isComplete` first, or the server deletes the skipped items. If the index of an item has a meaning, use
 * `placedList`.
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

/** The main content of a record, such as the items of a page. Like `list`, but fails if all items are unreadable. */
export const mainList = <F extends Field>(item: F): Kind<readonly ValueOf<F>[]> => ({
  ...list(item),
  read(json) {
    const items = list(item).read(json)
    if (!items.length && countInReply(items)) item.read((json as unknown[])[0])
    return items
  },
})

/**
 * A list in which the index of an item has a meaning, such as the seats of a room. An unreadable item isn't skipped: it
 * is replaced by the result of `standIn`. Fails if all items are unreadable.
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
  if (!Array.isArray(json)) return throwWrongType('array', json)
  return json.map((one) => {
    try {
      return item.read(one) as ValueOf<F>
    } catch (error) {
      if (!onUnreadableItem) throw error
      onUnreadableItem(error)
      return unreadable
    }
  })
}

/** Original lengths of lists with skipped items. */
const counts = new WeakMap<readonly unknown[], number>()
/** Returns how many items the server sent, including the skipped ones. */
export const countInReply = (items: readonly unknown[]): number => counts.get(items) ?? items.length

/** Returns whether no item was skipped. Works only with the original list, since a copy has lost this information. */
export const isComplete = (items: readonly unknown[]): boolean => countInReply(items) === items.length

/** A field whose key in JSON differs from the field's name. */
export const key = <F extends Field>(name: string, field: F): Kind<ValueOf<F>> => ({
  read: (json) => field.read(json) as ValueOf<F>,
  show: (value) => show(field, value),
  key: name,
})

// Records

type Schema = Readonly<Record<string, Field>>
type Values<S> = { readonly [K in keyof S]: ValueOf<S[K]> }
type Nullable<V> = { [K in keyof V]: null extends V[K] ? K : never }[keyof V]
/** Argument of a record's constructor. Fields that may be null are optional. */
type Given<V> = Omit<V, Nullable<V>> & Partial<Pick<V, Nullable<V>>>

interface Methods<V> {
  /** Returns a copy with some fields changed. */
  copyWith(changes: Partial<V>): this
  /** Returns whether the other value is a record of the same class with equal fields. */
  equals(other: unknown): boolean
  /** Returns all fields in the order of their declaration, including null. `fromJson` can read the result. */
  toJSON(): object
}
interface Base<S> {
  new (values: Given<Values<S>>): Methods<Values<S>> & Values<S>
  /** Creates a record from JSON. If a field is invalid, the error message contains its path. */
  fromJson<R>(this: new (values: any) => R, json: unknown): R
  read(json: unknown): unknown
}

interface RecordField {
  name: string
  kind: Field
  key: string
}

/** Gets the value of a field, either from constructor arguments (`fromArguments`) or from JSON (`read`). */
type ValueSource = (values: Record<string, unknown>, field: RecordField) => unknown

const fromArguments: ValueSource = (values, { name }) => {
  const value = values[name] ?? null
  return Array.isArray(value) && !Object.isFrozen(value) ? Object.freeze([...value]) : value
}
const read: ValueSource = (json, { kind, key }) => kind.read(json[key] ?? null)

/**
 * Creates the base class of an immutable data object that is read from JSON:
 * `class Seat extends record('Seat', { position: int, user: opt(User) }) {}`. Logic about the data goes into methods of
 * the class.
 */
export function record<S extends Schema>(name: string, schema: S): Base<S> {
  const fields = Object.entries(schema).map(([name, kind]) => ({
    name,
    kind,
    key: ('key' in kind && kind.key) || name,
  }))

  return class extends AnyRecord {
    static fromJson(json: unknown) {
      return isObject(json) ? new this(json, read) : throwWrongType(name, json)
    }
    static read(json: unknown) {
      return this.fromJson(json)
    }

    constructor(values: Record<string, unknown>, take = fromArguments) {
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

/** Like `record`, but each record equals only itself. So a response with the same data also counts as a change. */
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

/** Compares records, lists and JSON objects by content, and all other values by identity. */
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
/** Returns whether a value is a plain object, not a Date or another class instance. */
const isPlain = (value: unknown): value is Record<string, unknown> =>
  isObject(value) && Object.getPrototypeOf(value) === Object.prototype

function throwWrongType(expected: string, json: unknown): never {
  const actual = json === null ? 'null' : Array.isArray(json) ? 'array' : typeof json
  throw new TypeError(`expected ${expected}, got ${actual}`)
}
