// The page itself draws Lottie films, and a file of some bytes can ask for any number of shapes: by copies of copies, by
// layers that show others, or by a star with a billion points.

/** A value, or a list of those that it takes from time to time. */
interface Property {
  k?: unknown
}
interface Shape {
  ty?: string
  /** Of a group. */
  it?: Shape[]
  /** The path, or the size of a rectangle or an ellipse. */
  ks?: Property
  s?: Property
  /** The copies of a repeater, and where they begin. */
  c?: Property
  o?: Property
  /** The points of a star, and how far out they are. */
  pt?: Property
  or?: Property
  /** The ridges of a zigzag. */
  r?: Property
  /** A gradient, with the number of its colours. */
  g?: { p?: unknown }
  /** Dashes and gaps, if it is a list. */
  d?: { v?: Property }[] | number
}
interface Layer {
  refId?: string
  shapes?: Shape[]
  masksProperties?: unknown[]
  /** Set if another layer cuts this one. That takes two canvases. */
  tt?: unknown
  /** A text. */
  t?: unknown
}
interface Asset {
  id?: string
  layers?: Layer[]
  /** Of a picture. */
  w?: unknown
  h?: unknown
}
export interface LottieLayers {
  layers?: Layer[]
  assets?: Asset[]
  /** Drawn letters. */
  chars?: { data?: Layer }[]
}

/** Some are written as texts. */
const numbersIn = (value: unknown): number[] =>
  typeof value === 'object' && value ? Object.values(value).flatMap(numbersIn) : [Math.abs(Number(value)) || 0]
const most = (numbers: readonly number[]) => numbers.reduce((a, b) => Math.max(a, b), 0)

/** The most that a property can be. Between two values, it may rise above both by a factor that stands beside them. */
function mostOf({ k }: Property = {}): number {
  const value = most(numbersIn(k))
  return typeof k === 'object' ? value ** 2 : value
}

/** Dashes cost the more, the shorter they are. */
function costOfDashes({ d }: Shape): number {
  if (!Array.isArray(d) || !d.length) return 0
  const length = d.reduce((sum, { v }) => sum + Math.min(...numbersIn(v?.k)), 0)
  return 1000 / Math.max(length, 0.001)
}

/** A path that changes has several forms, of which one is drawn. */
function pointsOf({ k }: Property = {}): number {
  const forms = Array.isArray(k) ? k : [k]
  return most(forms.map((form) => numbersIn(form).length)) / 6
}

function costOfShapes(shapes: readonly Shape[]): number {
  let cost = 0
  for (const shape of shapes) {
    const { ty, it = [], ks, s, or, pt, c, o, r, g } = shape
    const width = most([ks, s, or].flatMap((property) => numbersIn(property?.k)))
    // These two change all shapes before them.
    if (ty === 'rp') cost = (cost + 1) * (1 + mostOf(c) + mostOf(o))
    else if (ty === 'zz') cost *= 1 + mostOf(r)
    else cost += 1 + costOfShapes(it) + pointsOf(ks) + width / 1000 + costOfDashes(shape)
    if (ty === 'sr') cost += 2 * mostOf(pt)
    if (g) cost += most(numbersIn(g.p))
  }
  return cost
}

/** How much there is to draw at once: about as many points. Endless if a layer shows itself. */
export function costOfLottie({ layers = [], assets = [], chars = [] }: LottieLayers): number {
  const known = new Map<string, number>()
  const ofAsset = (id: string): number => {
    const { layers: inner = [], w, h } = assets.find((asset) => asset.id === id) ?? {}
    if (!known.has(id)) {
      known.set(id, Number.POSITIVE_INFINITY)
      known.set(id, ofLayers(inner) + (inner.length ? 0 : most([w, h].flatMap(numbersIn)) ** 2 / 2500))
    }
    return known.get(id)!
  }
  const ofLayer = ({ refId, shapes = [], masksProperties = [], tt, t }: Layer): number =>
    1 +
    costOfShapes(shapes) +
    numbersIn(masksProperties).length / 6 +
    (tt ? 1000 : 0) +
    (refId ? ofAsset(refId) : 0) +
    (t ? JSON.stringify(t).length * letter : 0)
  const ofLayers = (layers: readonly Layer[]) => layers.reduce((cost, layer) => cost + ofLayer(layer), 0)
  let letter = 1
  letter = Math.max(1, ...chars.map(({ data = {} }) => ofLayer(data)))
  return ofLayers(layers)
}
