import {
  Bounds,
  type LeafletEvent,
  type Map as LeafletMap,
  type LeafletMouseEvent,
  Point,
  type ZoomAnimEvent,
} from 'leaflet'
import type { MapPin } from './map_view'
import type { Sprites } from './pin_sprites'

/** Width of a plain marker, relative to a pin with a picture. */
const MARK = 0.5
/**
 * Width of the margin around the visible map in which pins are drawn, too, relative to the size of the map. So they are
 * already there when the user moves the map a little.
 */
const MARGIN = 0.25

/**
 * Draws all pins on one canvas, since hundreds of elements would be slow. The canvas moves with the map, and is drawn
 * again after a zoom or when its edge comes into view. `size` is the width of a pin in pixels.
 */
export function showPins(
  map: LeafletMap,
  canvas: HTMLCanvasElement,
  pins: readonly MapPin[],
  size: number,
  sprites: Sprites,
) {
  const context = canvas.getContext('2d')!
  const spots = pins.map((pin) => ({ pin, ...map.project([pin.latitude, pin.longitude], 0) }))
  /** Returns the scale and the offset that turn coordinates of the world into positions on the map's layer. */
  const viewOf = ({ center = map.getCenter(), zoom = map.getZoom() }: Partial<ZoomAnimEvent> = {}) => {
    const corner = map.containerPointToLayerPoint(map.getSize().divideBy(2)).subtract(map.project(center, zoom))
    return { scale: 2 ** zoom, x: corner.x, y: corner.y }
  }
  let view = viewOf()
  let [corner, farCorner] = [new Point(0, 0), new Point(0, 0)]
  const boxOf = ({ pin, x, y }: (typeof spots)[number]) => {
    const sprite = sprites.of(pin.picture)
    const width = sprite === sprites.mark ? size * MARK : size
    const height = (width * sprite.height) / sprite.width
    return { sprite, left: x * view.scale + view.x - width / 2, top: y * view.scale + view.y - height, width, height }
  }
  const draw = () => {
    view = viewOf()
    const margin = map.getSize().multiplyBy(MARGIN)
    const extent = map.getSize().add(margin.multiplyBy(2)).round()
    corner = map.containerPointToLayerPoint(margin.multiplyBy(-1)).round()
    farCorner = corner.add(extent)
    const [width, height] = [Math.round(extent.x * devicePixelRatio), Math.round(extent.y * devicePixelRatio)]
    if (canvas.width !== width || canvas.height !== height) {
      Object.assign(canvas, { width, height })
      Object.assign(canvas.style, { width: `${extent.x}px`, height: `${extent.y}px` })
    }
    canvas.style.transform = `translate(${corner.x}px, ${corner.y}px)`
    context.setTransform(devicePixelRatio, 0, 0, devicePixelRatio, 0, 0)
    context.clearRect(0, 0, extent.x, extent.y)
    for (const spot of spots) {
      const { sprite, left, top, width, height } = boxOf(spot)
      if (left < farCorner.x && top < farCorner.y && left + width > corner.x && top + height > corner.y)
        context.drawImage(sprite, left - corner.x, top - corner.y, width, height)
    }
  }
  let frame = 0
  const plan = () => {
    frame ||= requestAnimationFrame(() => {
      frame = 0
      draw()
    })
  }
  /** Scales the canvas together with the map during a zoom. The pins are drawn again afterwards. */
  const scale = (event: LeafletEvent) => {
    const next = viewOf(event.type === 'zoomanim' ? (event as ZoomAnimEvent) : {})
    const times = next.scale / view.scale
    const [x, y] = [(corner.x - view.x) * times + next.x, (corner.y - view.y) * times + next.y]
    canvas.style.transform = `translate(${x}px, ${y}px) scale(${times})`
  }
  const follow = () => {
    const start = map.containerPointToLayerPoint([0, 0])
    const isCovered = new Bounds(corner, farCorner).contains(new Bounds(start, start.add(map.getSize())))
    if (!isCovered && 2 ** map.getZoom() === view.scale) plan()
  }
  const rest = () => 2 ** map.getZoom() !== view.scale && draw()
  const tap = ({ layerPoint: { x, y } }: LeafletMouseEvent) => {
    const hit = spots.findLast((spot) => {
      const { left, top, width, height } = boxOf(spot)
      return spot.pin.onTap && x >= left && x <= left + width && y >= top && y <= top + height
    })
    hit?.pin.onTap?.()
  }
  draw()
  const hearing = {
    move: follow,
    zoom: scale,
    zoomanim: scale,
    moveend: rest,
    viewreset: plan,
    resize: plan,
    click: tap,
  }
  map.on(hearing)
  const end = () => {
    cancelAnimationFrame(frame)
    map.off(hearing)
  }
  return { redraw: plan, end }
}
