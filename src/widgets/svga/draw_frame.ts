import { frameSize, type Matrix, type Movie, type Outline, type Shape } from './vomo_parser'

/** Pictures to draw for each sprite, by the key of the sprite. The last one is on top. */
export type Pictures = ReadonlyMap<string, readonly ImageBitmap[]>

const paths = new WeakMap<Outline, Path2D>()
function pathOf(outline: Outline): Path2D {
  let path = paths.get(outline)
  if (!path) {
    path = new Path2D('path' in outline ? outline.path : '')
    if ('radiusX' in outline && outline.radiusX > 0 && outline.radiusY > 0)
      path.ellipse(outline.x, outline.y, outline.radiusX, outline.radiusY, 0, 0, 2 * Math.PI)
    if ('corner' in outline && outline.width > 0 && outline.height > 0)
      path.roundRect(outline.x, outline.y, outline.width, outline.height, Math.max(0, outline.corner))
    paths.set(outline, path)
  }
  return path
}

function drawShape(context: OffscreenCanvasRenderingContext2D, { outline, matrix, fill, stroke }: Shape) {
  context.save()
  if (matrix) context.transform(...matrix)
  if (fill) {
    context.fillStyle = fill
    context.fill(pathOf(outline))
  }
  if (stroke) {
    context.strokeStyle = stroke.color
    context.lineWidth = stroke.width
    context.lineCap = stroke.cap
    context.lineJoin = stroke.join
    context.miterLimit = stroke.miterLimit
    context.setLineDash(stroke.dash)
    // The sign is reversed, since the file and the canvas measure this offset in opposite directions.
    context.lineDashOffset = -stroke.dashOffset
    context.stroke(pathOf(outline))
  }
  context.restore()
}

type Numbers = readonly [opacity: number, width: number, height: number, ...Matrix, clip: number, shapes: number]

export function drawFrame(
  context: OffscreenCanvasRenderingContext2D,
  movie: Movie<unknown>,
  frame: number,
  pictures: Pictures,
) {
  const { width, height } = context.canvas
  const [scaleX, scaleY] = [width / movie.width, height / movie.height]
  context.resetTransform()
  context.clearRect(0, 0, width, height)
  for (const { key, frames } of movie.sprites) {
    const at = frame * frameSize
    if (!(frames[at]! > 0)) continue
    const numbers = frames.subarray(at, at + frameSize) as ArrayLike<number> as Numbers
    const [opacity, width, height, a, b, c, d, x, y, clip, shapes] = numbers
    if (clip >= 0) context.save()
    context.setTransform(a * scaleX, b * scaleY, c * scaleX, d * scaleY, x * scaleX, y * scaleY)
    context.globalAlpha = opacity
    if (clip >= 0) context.clip(pathOf(movie.clips[clip]!))
    for (const picture of pictures.get(key) ?? []) context.drawImage(picture, 0, 0, width, height)
    for (const shape of movie.shapes[shapes] ?? []) drawShape(context, shape)
    if (clip >= 0) context.restore()
  }
}
