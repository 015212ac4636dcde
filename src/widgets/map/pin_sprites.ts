import { loadImage } from '#/widgets/pictures/checked_image'

const GROUND = '#23170c'
const EMBER = '#be4d2b'

/**
 * Returns a new canvas with what `paint` draws. The canvas is `pixels` wide, but in the coordinates of `paint`, its
 * width is 1 and its height is `height`.
 */
function draw(height: number, pixels: number, paint: (context: CanvasRenderingContext2D) => void): HTMLCanvasElement {
  const canvas = document.createElement('canvas')
  Object.assign(canvas, { width: pixels, height: Math.ceil(height * pixels) })
  const context = canvas.getContext('2d')!
  context.scale(pixels, pixels)
  paint(context)
  return canvas
}

/** Plain marker for a pin without a picture. */
const markSprite = (pixels: number): HTMLCanvasElement =>
  draw(1.25, pixels, (context) => {
    context.beginPath()
    context.arc(0.5, 0.5, 0.44, 0.8 * Math.PI, 0.2 * Math.PI)
    context.lineTo(0.5, 1.2)
    context.closePath()
    Object.assign(context, { fillStyle: EMBER, strokeStyle: '#fff', lineWidth: 0.1, lineJoin: 'round' })
    context.fill()
    context.stroke()
  })

/** Picture in a white frame, with a tip that points to its place on the map. */
const pictureSprite = (picture: HTMLImageElement, pixels: number): HTMLCanvasElement =>
  draw(1.12, pixels, (context) => {
    context.fillStyle = '#fff'
    context.beginPath()
    context.roundRect(0, 0, 1, 1, 0.25)
    context.moveTo(0.4, 0.99)
    context.lineTo(0.5, 1.12)
    context.lineTo(0.6, 0.99)
    context.fill()
    context.beginPath()
    context.roundRect(0.035, 0.035, 0.93, 0.93, 0.22)
    context.clip()
    context.fillStyle = GROUND
    context.fillRect(0, 0, 1, 1)
    const { naturalWidth: width, naturalHeight: height } = picture
    const side = Math.min(width, height)
    context.drawImage(picture, (width - side) / 2, (height - side) / 2, side, side, 0, 0, 1, 1)
  })

/** Cache of the pins with a picture, by the addresses of the pictures. */
export class Sprites {
  #ready = new Map<string, HTMLCanvasElement>()
  #pixels: number
  readonly mark: HTMLCanvasElement

  constructor(
    size: number,
    readonly onLoad: () => void,
  ) {
    this.#pixels = Math.ceil(size * devicePixelRatio)
    this.mark = markSprite(this.#pixels)
  }

  /**
   * Returns the pin for a picture. While the picture loads, or if it can't be loaded, this returns the plain marker.
   */
  of(address: string | undefined): HTMLCanvasElement {
    const known = this.#ready.get(address ?? '')
    if (known || !address) return known ?? this.mark
    this.#ready.set(address, this.mark)
    loadImage(address).then(
      (picture) => {
        this.#ready.set(address, pictureSprite(picture, this.#pixels))
        this.onLoad()
      },
      () => {}, // the marker stays
    )
    return this.mark
  }
}
