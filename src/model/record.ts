/** How one kind of field is read from JSON and printed. A record class is the kind of its own values. */
export interface Kind<T> {
  read(json: unknown): T
  show?(value: T): string
  key?: string
}
type RecordClass<R> = { new (values: never): R; fromJson(json: unknown): unknown }
export type Field = Kind<any> | RecordClass<any>
export type ValueOf<F> = F extends Kind<infer T> ? T : F extends RecordClass<infer R> ? R : never
type Values<S> = { readonly [K in keyof S]: ValueOf<S[K]> }
/** What a constructor takes: a field that may hold null may be left out. */
type Given<V> = { [K in keyof V as null extends V[K] ? never : K]: V[K] } & {
  [K in keyof V as null extends V[K] ? K : never]?: V[K]
}
const kindOf = <F extends Field>(f: F) =>
  ({ show, ...('read' in f ? f : { read: (json: unknown) => f.fromJson(json) }) }) as Required<Kind<ValueOf<F>>>
const isObject = (v: unknown): v is Record<string, unknown> => typeof v === 'object' && v !== null && !Array.isArray(v)
function wrong(wanted: string, json: unknown): never {
  throw new TypeError(`${wanted} wanted, ${json === null ? 'null' : Array.isArray(json) ? 'list' : typeof json} given`)
}
const scalar = <T>(name: string, type: string, convert = (v: any): T => v): Kind<T> => ({
  read: (json) => (typeof json === type ? convert(json) : wrong(name, json)),
})
export const int = scalar<number>('integer', 'number', (n) => Math.trunc(n) + 0) // + 0 makes -0 a plain 0
export const real: Kind<number> = {
  ...scalar('real', 'number'),
  show: (n) => (/^-?\d+$/.test(`${n}`) ? `${n}.0` : `${n}`),
}
export const text = scalar<string>('text', 'string')
export const bool = scalar<boolean>('boolean', 'boolean')
export const anyJson: Kind<unknown> = { read: (json) => json }
export const jsonObject: Kind<Readonly<Record<string, unknown>>> = {
  read: (json) => (isObject(json) ? Object.freeze({ ...json }) : wrong('object', json)),
}
/** An absent or null value reads as `absent`. */
export function or<F extends Field, D>(f: F, absent: D): Kind<ValueOf<F> | D> {
  const kind = kindOf(f)
  return {
    read: (json) => (json === null ? absent : kind.read(json)),
    show: (v) => (v === null ? 'null' : kind.show(v as ValueOf<F>)),
  }
}
export const opt = <F extends Field>(f: F) => or(f, null)
export function list<F extends Field>(f: F): Kind<readonly ValueOf<F>[]> {
  const kind = kindOf(f)
  return {
    read: (json) => (Array.isArray(json) ? Object.freeze(json.map((item) => kind.read(item))) : wrong('list', json)),
    show: (items) => `[${items.map((item) => kind.show(item)).join(', ')}]`,
  }
}
/** The members of an enumeration with their wire values, and the kind of the fields that hold one of them. */
export function enumOf<const E extends Record<string, string | number>>(
  name: string,
  members: E,
): E & Kind<E[keyof E]> {
  const wires = Object.values(members)
  return {
    ...members,
    read(json) {
      if (json === null) throw new RangeError(`A value must be provided. Supported values: ${wires.join(', ')}`)
      if (!wires.includes(json as never))
        throw new RangeError(`\`${json}\` is not one of the supported values: ${wires.join(', ')}`)
      return json as E[keyof E]
    },
    show: (value) => `${name}.${Object.keys(members)[wires.indexOf(value)]}`,
  }
}
/** A field whose JSON key is not its name. */
export const key = <F extends Field>(name: string, f: F): Kind<ValueOf<F>> => ({ ...kindOf(f), key: name })
class Data {
  static byIdentity = false
}
/** Equality by content through records, lists and JSON objects; everything else by identity. */
export function equal(a: any, b: any): boolean {
  if (a === b || (a !== a && b !== b)) return true
  if (typeof a !== 'object' || typeof b !== 'object' || !a || !b) return false
  const type = Object.getPrototypeOf(a)
  if (type !== Object.getPrototypeOf(b)) return false
  if (a instanceof Data ? type.constructor.byIdentity : type !== Object.prototype && type !== Array.prototype)
    return false
  const keys = Object.keys(a)
  return keys.length === Object.keys(b).length && keys.every((k) => Object.hasOwn(b, k) && equal(a[k], b[k]))
}
function show(v: unknown): string {
  if (Array.isArray(v)) return `[${v.map(show).join(', ')}]`
  return isObject(v) && !(v instanceof Data)
    ? `{${Object.entries(v)
        .map(([k, e]) => `${k}: ${show(e)}`)
        .join(', ')}}`
    : `${v}`
}
/** The base class of one data record: `class Seat extends record('Seat', { position: int, user: opt(User) }) {}`. */
export function record<S extends Record<string, Field>>(name: string, schema: S, { byIdentity = false } = {}) {
  const fields = Object.entries(schema).map(([field, f]) => ({ field, kind: kindOf(f), key: kindOf(f).key ?? field }))
  class Base extends Data {
    static override byIdentity = byIdentity
    static fromJson<R>(this: new (values: any) => R, json: unknown): R {
      if (!isObject(json)) return wrong(name, json)
      const values: Record<string, unknown> = {}
      for (const { field, kind, key } of fields) {
        try {
          values[field] = kind.read(Object.hasOwn(json, key) ? json[key] : null)
        } catch (error) {
          if (error instanceof TypeError) error.message = `${name}.${field}: ${error.message}`
          throw error
        }
      }
      return new this(values)
    }
    constructor(values: Given<Values<S>>) {
      super()
      for (const { field } of fields) {
        const value = (values as any)[field] ?? null
        ;(this as any)[field] = Array.isArray(value) && !Object.isFrozen(value) ? Object.freeze([...value]) : value
      }
      Object.freeze(this)
    }
    toJSON(): object {
      return Object.fromEntries(fields.map(({ field, key }) => [key, (this as any)[field]]))
    }
    copyWith(changes: Partial<Values<S>>): this {
      return new (this.constructor as any)({ ...this, ...changes })
    }
    equals(other: unknown): boolean {
      return equal(this, other)
    }
    override toString(): string {
      return `${name}(${fields.map(({ field, kind }) => `${field}: ${kind.show((this as any)[field])}`).join(', ')})`
    }
  }
  return Base as unknown as { new (values: Given<Values<S>>): Base & Values<S>; fromJson: typeof Base.fromJson }
}
