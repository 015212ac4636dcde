// Worker that draws the frames of all VAP animations, so that they don't block the page.
import type { Size } from './play_effect'

export type Box = readonly [x: number, y: number, width: number, height: number]

/** Part of a frame, drawn in the area `to`. Its opacity is the brightness of the area `mask` of the video. */
export interface Layer {
  to: Box
  mask: Box
  /**
   * Area of the video with the colours, which are already multiplied by their opacity, or a picture to draw instead.
   */
  color: Box | ImageData
}

export interface PaintingOrder {
  canvas: OffscreenCanvas
  /** Size of the picture that is drawn. Each layer's `to` is an area of it. */
  film: Size
  /** Size of a whole frame of the video. `mask` and `color` are areas of it. */
  sheet: Size
  ground: Layer
  /** Layers with the application's pictures and texts, by the number of the frame. They are drawn over `ground`. */
  places: Map<number, Layer[]>
}

const vertexShader = `
attribute vec2 corner;
uniform vec4 to, mask, color;
varying vec2 maskAt, colorAt;
void main() {
  maskAt = mask.xy + corner * mask.zw;
  colorAt = color.xy + corner * color.zw;
  gl_Position = vec4((to.xy + corner * to.zw) * vec2(2, -2) + vec2(-1, 1), 0, 1);
}`
const fragmentShader = `
precision mediump float;
uniform sampler2D video, picture;
uniform bool isPicture;
varying vec2 maskAt, colorAt;
void main() {
  float opacity = texture2D(video, maskAt).r;
  gl_FragColor = isPicture ? texture2D(picture, colorAt) * opacity : vec4(texture2D(video, colorAt).rgb, opacity);
}`

const inside = ([x, y, width, height]: Box, whole: Size) =>
  [x / whole.width, y / whole.height, width / whole.width, height / whole.height] as const

/** Draws all VAP animations with one WebGL context, since browsers only allow a few. */
class Renderer {
  #canvas = new OffscreenCanvas(0, 0)
  #gl = this.#canvas.getContext('webgl', { antialias: false, depth: false })!
  #program = this.#gl.createProgram()

  constructor() {
    const [gl, program] = [this.#gl, this.#program]
    const add = (type: number, source: string) => {
      const shader = gl.createShader(type)!
      gl.shaderSource(shader, source)
      gl.compileShader(shader)
      gl.attachShader(program, shader)
    }
    add(gl.VERTEX_SHADER, vertexShader)
    add(gl.FRAGMENT_SHADER, fragmentShader)
    gl.bindAttribLocation(program, 0, 'corner')
    gl.linkProgram(program)
    gl.useProgram(program)
    gl.bindBuffer(gl.ARRAY_BUFFER, gl.createBuffer())
    gl.bufferData(gl.ARRAY_BUFFER, new Float32Array([0, 0, 1, 0, 0, 1, 1, 1]), gl.STATIC_DRAW)
    gl.enableVertexAttribArray(0)
    gl.vertexAttribPointer(0, 2, gl.FLOAT, false, 0, 0)
    gl.enable(gl.BLEND)
    gl.blendFunc(gl.ONE, gl.ONE_MINUS_SRC_ALPHA)
    gl.pixelStorei(gl.UNPACK_PREMULTIPLY_ALPHA_WEBGL, true)
    for (const [unit, name] of ['video', 'picture'].entries()) {
      gl.uniform1i(this.#place(name), unit)
      gl.activeTexture(gl.TEXTURE0 + unit)
      gl.bindTexture(gl.TEXTURE_2D, gl.createTexture())
      gl.texParameteri(gl.TEXTURE_2D, gl.TEXTURE_MIN_FILTER, gl.LINEAR)
      gl.texParameteri(gl.TEXTURE_2D, gl.TEXTURE_WRAP_S, gl.CLAMP_TO_EDGE)
      gl.texParameteri(gl.TEXTURE_2D, gl.TEXTURE_WRAP_T, gl.CLAMP_TO_EDGE)
    }
  }

  get isLost() {
    return this.#gl.isContextLost()
  }

  draw(
    view: OffscreenCanvasRenderingContext2D,
    { film, sheet, ground, places }: PaintingOrder,
    { picture, frame }: Frame,
  ) {
    const [gl, canvas] = [this.#gl, this.#canvas]
    const { width, height } = view.canvas
    if (canvas.width < width) canvas.width = width
    if (canvas.height < height) canvas.height = height
    gl.viewport(0, canvas.height - height, width, height)
    gl.clear(gl.COLOR_BUFFER_BIT)
    this.#load(0, picture)
    for (const { to, mask, color } of [ground, ...(places.get(frame) ?? [])]) {
      const isPicture = color instanceof ImageData
      if (isPicture) this.#load(1, color)
      gl.uniform1i(this.#place('isPicture'), Number(isPicture))
      gl.uniform4f(this.#place('to'), ...inside(to, film))
      gl.uniform4f(this.#place('mask'), ...inside(mask, sheet))
      gl.uniform4f(this.#place('color'), ...(isPicture ? ([0, 0, 1, 1] as const) : inside(color, sheet)))
      gl.drawArrays(gl.TRIANGLE_STRIP, 0, 4)
    }
    view.globalCompositeOperation = 'copy'
    view.drawImage(canvas, 0, 0, width, height, 0, 0, width, height)
  }

  #place(name: string) {
    return this.#gl.getUniformLocation(this.#program, name)
  }
  #load(unit: number, source: TexImageSource) {
    const gl = this.#gl
    gl.activeTexture(gl.TEXTURE0 + unit)
    gl.texImage2D(gl.TEXTURE_2D, 0, gl.RGBA, gl.RGBA, gl.UNSIGNED_BYTE, source)
  }
}

interface Frame {
  picture: VideoFrame | ImageBitmap
  frame: number
}

let renderer: Renderer | undefined

addEventListener('message', ({ data: order, ports: [port] }: MessageEvent<PaintingOrder>) => {
  const view = order.canvas.getContext('2d')!
  port!.onmessage = ({ data }: MessageEvent<Frame | { picture?: never }>) => {
    if (!data.picture) return port!.close()
    try {
      // The phone may discard the WebGL context at any time.
      if (!renderer || renderer.isLost) renderer = new Renderer()
      renderer.draw(view, order, data)
      port!.postMessage({})
    } catch (error) {
      port!.postMessage({ error })
    } finally {
      data.picture.close()
    }
  }
})
postMessage('started')
