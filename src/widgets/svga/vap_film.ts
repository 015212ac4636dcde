// VAP is an MP4 file. Each picture of its video contains the colours of a frame, their opacity, and masks for
// placeholders that the application fills. The MP4 box "vapc" says where in the picture these parts are.

import { memoizeAsync } from '#/utils/async_tasks'
import { isMotionReduced } from '#/utils/motion'
import { workerReady } from '#/utils/wait'
import { fillPlace, sharpCanvas } from './canvas'
import type { Effect, OpenFilm } from './play_effect'
import type { Box, Layer, PaintingOrder } from './vap_painter'

interface Layout {
  info: { w: number; h: number; fps: number; videoW: number; videoH: number; rgbFrame: Box; aFrame: Box }
  src?: { srcId: string; srcTag: string; w: number; h: number; color?: string }[]
  frame?: { i: number; obj: { srcId: string; z: number; frame: Box; mFrame: Box }[] }[]
}

async function readLayout(file: Blob): Promise<Layout | undefined> {
  for (let at = 0, size = 8; size >= 8 && at + 8 <= file.size; at += size) {
    const head = await file.slice(at, at + 16).arrayBuffer()
    size = new DataView(head).getUint32(0)
    // A size of 1 means that the real one, with 64 bits, follows after the name.
    if (size === 1) size = Number(new DataView(head).getBigUint64(8))
    if (new TextDecoder().decode(head.slice(4, 8)) === 'vapc')
      return JSON.parse(await file.slice(at + 8, at + size).text())
  }
}

/**
 * Loads a video. A loop starts to play, or shows the frame in its middle if the user prefers reduced motion. Any other
 * video is paused at its beginning.
 */
async function start(file: Blob, { loop = false }: Effect): Promise<HTMLVideoElement> {
  const video = Object.assign(document.createElement('video'), { muted: true, playsInline: true, loop })
  // If a video can't be decoded, `play` may never settle. Only this event reports the failure.
  const failure = new Promise<never>((_, fail) => {
    video.onerror = () => fail(video.error)
  })
  video.src = URL.createObjectURL(file)
  try {
    await Promise.race([video.play(), failure])
    if (!loop || isMotionReduced()) video.pause()
    if (loop && isMotionReduced()) video.currentTime = video.duration / 2
    return video
  } catch (error) {
    stop(video)
    throw error
  }
}

/**
 * Returns the clock of a video that plays once, or undefined for a loop. The video has sound if the browser allows it.
 * Loops are muted.
 */
const clockOf = (video: HTMLVideoElement, { loop }: Effect) =>
  loop
    ? undefined
    : {
        start() {
          video.muted = false
          return video.play().catch(() => {
            video.muted = true
            return video.play()
          })
        },
        time: () => (video.ended ? Number.POSITIVE_INFINITY : video.currentTime * 1000),
      }

function stop(video: HTMLVideoElement) {
  URL.revokeObjectURL(video.src)
  video.removeAttribute('src')
  video.load()
}

const painter = memoizeAsync(() =>
  workerReady(new Worker(new URL('./vap_painter.ts', import.meta.url), { type: 'module' })),
)

/** Opens an MP4 file: as a VAP animation if it has the MP4 box "vapc", otherwise as a normal video. */
export const openVap: OpenFilm = async (file, effect, pixels) => {
  const layout = await readLayout(file)
  if (!layout) {
    const video = await start(file, effect)
    return { view: video, duration: video.duration * 1000, clock: clockOf(video, effect), close: () => stop(video) }
  }

  const { info, src = [], frame: frames = [] } = layout
  const pictures = new Map<string, ImageData>() // browsers differ in which other kinds of pictures a worker accepts
  const fill = async ({ srcId, srcTag, w, h, color }: (typeof src)[number]) => {
    const filling = await fillPlace(effect, srcTag, { width: w, height: h, ...(color && { color }) })
    if (filling) pictures.set(srcId, filling.getContext('2d')!.getImageData(0, 0, filling.width, filling.height))
  }
  await Promise.all(src.map(fill))
  const placed = ({ obj }: (typeof frames)[number]) =>
    obj
      .toSorted((a, b) => a.z - b.z)
      .flatMap(({ srcId, frame, mFrame }): Layer[] => {
        const color = pictures.get(srcId)
        return color ? [{ to: frame, mask: mFrame, color }] : []
      })

  const worker = await painter()
  const video = await start(file, effect)
  const film = { width: info.w, height: info.h }
  const view = sharpCanvas(film, pixels)
  const canvas = view.transferControlToOffscreen()
  const { port1: painting, port2 } = new MessageChannel()
  const order: PaintingOrder = {
    canvas,
    film,
    sheet: { width: info.videoW, height: info.videoH },
    ground: { to: [0, 0, info.w, info.h], mask: info.aFrame, color: info.rgbFrame },
    places: new Map(frames.map((frame) => [frame.i, placed(frame)])),
  }
  worker.postMessage(order, [canvas, port2])

  // `mediaTime` is the exact time of the frame on the screen. Some browsers don't report it for the first frame.
  let time: number | undefined
  const follow: VideoFrameRequestCallback = (_, { mediaTime }) => {
    time = mediaTime
    video.requestVideoFrameCallback(follow)
  }
  video.requestVideoFrameCallback?.(follow) // without it, as in Firefox before 132, `currentTime` is used

  let shown = -1
  return {
    view,
    duration: video.duration * 1000,
    clock: clockOf(video, effect),
    async draw() {
      const frame = Math.round((time ?? video.currentTime) * info.fps)
      if (frame === shown) return
      shown = frame
      const picture = 'VideoFrame' in window ? new VideoFrame(video) : await createImageBitmap(video)
      await new Promise<void>((resolve, reject) => {
        painting.onmessage = ({ data: { error } }) => (error ? reject(error) : resolve())
        painting.postMessage({ picture, frame }, [picture])
      })
    },
    close() {
      stop(video)
      painting.postMessage({})
      painting.close()
    },
  }
}
