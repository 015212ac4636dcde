// Estimates the cost of drawing a Lottie animation. These are drawn on the main thread, and a tiny file can ask for
// billions of shapes: by repeaters within repeaters, by layers that show other layers, or by a star with a billion
// points.

/** `k` is the value of the property, or a list of keyframes if it is animated. */
interface Property {
  k?: unknown
}
interface Shape {
  ty?: string
  /** The shapes in a group. */
  it?: Shape[]
  /** `ks` is the path of a shape, `s` the size of a rectangle or an ellipse. */
  ks?: Property
  s?: Property
  /** `c` is the number of copies that a repeater makes, `o` the number at which they begin. */
  c?: Property
  o?: Property
  /** `pt` is the number of points of a star, `or` its outer radius. */
  pt?: Property
  or?: Property
  /** The number of ridges of a zigzag. */
  r?: Property
  /** A gradient. `p` is the number of its colours. */
  g?: { p?: unknown }
  /** The lengths of dashes and gaps, if this is a list. */
  d?: { v?: Property }[] | number
}
interface Layer {
  refId?: string
  shapes?: Shape[]
  masksProperties?: { pt?: Property }[]
  /** Set if another layer masks this one. Drawing it takes two more canvases. */
  tt?: unknown
  /** The content of a text layer. `d` contains its texts, of which one is drawn at a time, and `a` the animators. */
  t?: { d?: unknown; a?: unknown[] }
}
interface Asset {
  id?: string
  layers?: Layer[]
  /** Width and height of a picture, in pixels. */
  w?: unknown
  h?: unknown
}
export interface LottieLayers {
  layers?: Layer[]
  assets?: Asset[]
  /** Shapes of the letters, if the file contains its own font. */
  chars?: { data?: Layer }[]
}

/** Returns all numbers in a value, at any depth and without their signs. Some files write numbers as texts. */
const numbersIn = (value: unknown): number[] =>
  typeof value === 'object' && value ? Object.values(value).flatMap(numbersIn) : [Math.abs(Number(value)) || 0]
const most = (numbers: readonly number[]) => numbers.reduce((a, b) => Math.max(a, b), 0)

/** Returns the length of the longest text in a value, at any depth. */
const longestIn = (value: unknown): number =>
  typeof value === 'object' && value ? most(Object.values(value).map(longestIn)) : `${value}`.length

/**
 * Returns an upper limit for a property. Between two keyframes, a value may exceed both by a factor that is stored
 * among the same numbers. So the largest of them is squared.
 */
function mostOf({ k }: Property = {}): number {
  const value = most(numbersIn(k))
  return typeof k === 'object' ? value ** 2 : value
}

/** Returns the cost of a dashed line. The shorter its dashes, the more of them there are to draw. */
function costOfDashes({ d }: Shape): number {
  if (!Array.isArray(d) || !d.length) return 0
  const length = d.reduce((sum, { v }) => sum + Math.min(...numbersIn(v?.k)), 0)
  return 1000 / Math.max(length, 0.001)
}

/** Returns the number of points in a path. An animated path has several shapes, but only one is drawn at a time. */
function pointsOf({ k }: Property = {}): number {
  const forms = Array.isArray(k) ? k : [k]
  return most(forms.map((form) => numbersIn(form).length)) / 6
}

function costOfShapes(shapes: readonly Shape[]): number {
  let cost = 0
  for (const shape of shapes) {
    const { ty, it = [], ks, s, or, pt, c, o, r, g } = shape
    const width = most([ks, s, or].flatMap((property) => numbersIn(property?.k)))
    // A repeater ("rp") and a zigzag ("zz") apply to all shapes before them.
    if (ty === 'rp') cost = (cost + 1) * (1 + mostOf(c) + mostOf(o))
    else if (ty === 'zz') cost *= 1 + mostOf(r)
    else cost += 1 + costOfShapes(it) + pointsOf(ks) + width / 1000 + costOfDashes(shape)
    if (ty === 'sr') cost += 2 * mostOf(pt)
    if (g) cost += most(numbersIn(g.p))
  }
  return cost
}

/**
 * Estimates the work to draw one frame of a Lottie animation, in points of its shapes. Returns Infinity if a layer
 * contains itself.
 */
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
    masksProperties.reduce((cost, { pt }) => cost + 1 + pointsOf(pt), 0) +
    (tt ? 1000 : 0) +
    (refId ? ofAsset(refId) : 0) +
    (t ? longestIn(t.d) * (letter + (t.a?.length ?? 0)) : 0)
  const ofLayers = (layers: readonly Layer[]) => layers.reduce((cost, layer) => cost + ofLayer(layer), 0)
  let letter = 1
  letter = Math.max(1, ...chars.map(({ data = {} }) => ofLayer(data)))
  return ofLayers(layers)
}
