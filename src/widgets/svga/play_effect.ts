import type { AssetAnimation } from '#/gen/assets'
import { VomoResLoader } from '#/services/cache_manager/vomo_res_loader'
import type { Unsubscribe } from '#/state/notifier'
import { getAnimationType } from '#/utils/files/vomo_animation_type_detector'
import { isMotionReduced } from '#/utils/motion'
import { anySignal, waitUnlessAborted } from '#/utils/wait'
import { untilVisible, watchVisibility } from '#/utils/watch_visibility'

/**
 * Time after which an effect is ended, unless it is a loop, in milliseconds. Other effects may be waiting for its end.
 */
const LONGEST = 120_000
/**
 * If a frame is late by up to this time, the effect skips frames to catch up. If it is later than that, the effect
 * plays more slowly instead. In milliseconds.
 */
const LONGEST_DELAY = 250
/** Time that an effect may play beyond its own duration, in milliseconds. It is ended then, unless it is a loop. */
const MAX_OVERTIME = 10_000

export interface Effect {
  /**
   * An SVGA, PAG, VAP, MP4, Lottie or picture file: its address, the path of one that ships with the application, or
   * the file itself.
   */
  src: AssetAnimation | (string & {}) | Blob
  /** Repeats the effect until it is removed. */
  loop?: boolean | undefined
  /** Time that a loop must have been visible without a break before it is loaded, in milliseconds. */
  loadDelay?: number | undefined
  /** Part of the effect that is skipped in its first run: 0.25 skips the first quarter. Not used for videos. */
  startAt?: number | undefined
  /**
   * `first` shows only the first frame and doesn't play. `last` keeps the last frame on the screen after the end. If
   * undefined, the effect disappears at its end.
   */
  rests?: 'first' | 'last' | undefined
  fit?: 'cover' | 'contain' | undefined
  /** Addresses of pictures that replace pictures of the file, by the names of the placeholders in the file. */
  pictures?: Readonly<Record<string, string>> | undefined
  hasRoundPictures?: boolean | undefined
  /** Texts to write into placeholders of the file, by the names of the placeholders. */
  texts?: Readonly<Record<string, string>> | undefined
  /** Called when the first frame is shown. */
  onStart?: (() => void) | undefined
}

/** Effect file that is open and ready to play. */
interface Film {
  readonly view: HTMLElement
  /** Duration of one run, in milliseconds. */
  readonly duration: number
  /** Frames per second. Without it, the effect is drawn again on every frame of the screen. */
  readonly rate?: number
  /** Draws the frame at `time`, in milliseconds. Missing if the view plays by itself, such as a video element. */
  draw?(time: number): unknown
  /** Clock of an effect that plays by itself, such as a video. The effect is paused until `start` is called. */
  readonly clock?: { start(): Promise<unknown>; time(): number } | undefined
  close(): void
}
export interface Size {
  readonly width: number
  readonly height: number
}
/** Opens an effect file, ready to play. `pixels` is the size of the effect on the screen, in physical pixels. */
export type OpenFilm = (file: Blob, effect: Effect, pixels: Size) => Promise<Film>

const openers: Readonly<Record<string, () => Promise<OpenFilm>>> = {
  svga: async () => (await import('./vomo_player')).openSvga,
  pag: async () => (await import('./pag_film')).openPag,
  vap: async () => (await import('./vap_film')).openVap,
  lottie: async () => (await import('./lottie_film')).openLottie,
}
const picture = async () => (await import('./picture_film')).openPicture

async function openFile(file: Blob, effect: Effect, pixels: Size): Promise<Film> {
  const openFilm = await (openers[await getAnimationType(file)] ?? picture)()
  return openFilm(file, effect, pixels)
}

async function open(effect: Effect, pixels: Size): Promise<Film> {
  const { src } = effect
  if (typeof src !== 'string') return openFile(src, effect, pixels)
  const file = await VomoResLoader.load(src)
  if (!file) throw new Error(`${src} can't be loaded`)
  try {
    return await openFile(file, effect, pixels)
  } catch (error) {
    // In the background, browsers don't start videos, so the file may be all right. Otherwise, it is downloaded again.
    const again = document.hidden ? undefined : await VomoResLoader.reload(src, file)
    if (!again) throw error
    return openFile(again, effect, pixels)
  }
}

/** Calls `draw` when the next frame of an effect is due. Returns a function that cancels this. */
function atNextPicture({ rate }: Film, time: number, draw: () => void): Unsubscribe {
  if (rate) return after(Math.ceil(1000 / rate - (time % (1000 / rate))), draw)
  const request = requestAnimationFrame(draw)
  return () => cancelAnimationFrame(request)
}

function after(milliseconds: number, run: () => void): Unsubscribe {
  const timer = setTimeout(run, milliseconds)
  return () => clearTimeout(timer)
}

/**
 * Draws an effect until its last frame. While it is visible, its time only advances as frames are drawn, so that slow
 * phones show all of it. While it isn't, no frames are drawn, but its time goes on. If the user prefers reduced motion,
 * a loop only shows the frame in its middle.
 */
async function drawAll(film: Film, { loop, startAt = 0 }: Effect, signal: AbortSignal): Promise<void> {
  const { duration, rate = 60, clock } = film
  const isStill = loop && isMotionReduced()
  let isInSight = !document.hidden
  let wake = () => {}
  const unwatch = watchVisibility(film.view, (isSeen) => {
    isInSight = isSeen
    wake()
  })
  signal.addEventListener('abort', () => {
    unwatch()
    wake()
  })
  await clock?.start()
  let time = startAt * duration
  for (let drawnAt = performance.now(); !signal.aborted; ) {
    await film.draw?.(isStill ? duration / 2 : loop ? time % duration : Math.min(time, duration - 1))
    if (!loop && time >= duration) return
    const isDrawn = isInSight && !!film.draw
    await new Promise<void>((next) => {
      const now = time + performance.now() - drawnAt
      let cancel = () => {}
      if (isDrawn) cancel = atNextPicture(film, now, next)
      else if (!loop) cancel = after(Math.min(duration - now, LONGEST), next)
      wake = () => {
        cancel()
        next()
      }
    })
    const passed = performance.now() - drawnAt
    drawnAt += passed
    time = clock?.time() ?? time + (isDrawn ? Math.min(passed, 1000 / rate + LONGEST_DELAY) : passed)
  }
}

/** Plays an open effect. Unless it is a loop, this always ends after a time, even if no frame can be drawn. */
function run(film: Film, effect: Effect, signal: AbortSignal): Promise<void> {
  const over = new AbortController()
  const playing = anySignal(signal, over.signal)
  const limit = effect.loop ? undefined : Math.min(film.duration + MAX_OVERTIME, LONGEST)
  return Promise.race([drawAll(film, effect, playing), waitUnlessAborted(playing, limit)]).finally(() => over.abort())
}

const fits = { cover: 'object-cover', contain: 'object-contain' }

/**
 * Time after which an effect is given up if it hasn't loaded and opened, in milliseconds. Loops have no limit. Other
 * effects may be waiting for its end.
 */
const LONGEST_OPENING = 30_000

/**
 * Plays an effect in a box until it has ended or the signal aborts. Rejects if it can't be played. If a loop stops with
 * an error, it is opened again, since the phone may have discarded its drawing context.
 */
export async function playEffect(effect: Effect, box: HTMLElement, signal: AbortSignal): Promise<void> {
  if (signal.aborted) return
  const pixels = { width: box.clientWidth * devicePixelRatio, height: box.clientHeight * devicePixelRatio }
  const opening = open(effect, pixels)
  const showFirstFrame = async (film: Film) => {
    await film.draw?.(0)
    return film
  }
  let isBroken = false
  try {
    const film = await Promise.race([
      opening.then(showFirstFrame),
      waitUnlessAborted(signal, effect.loop ? undefined : LONGEST_OPENING),
    ])
    if (signal.aborted) return
    if (!film) throw new Error('The effect took too long to open')
    film.view.className = `absolute inset-0 size-full ${fits[effect.fit ?? 'cover']}`
    box.append(film.view)
    effect.onStart?.()
    if (effect.rests === 'first') return
    await run(film, effect, signal).catch((error) => {
      if (!effect.loop) throw error
      isBroken = true
    })
  } finally {
    const close = ({ view, close }: Film) => {
      view.remove()
      close()
    }
    const end = () => void opening.then(close, () => {})
    if (effect.rests && !signal.aborted) signal.addEventListener('abort', end)
    else end()
  }
  if (!isBroken) return
  await waitUnlessAborted(signal, 1000)
  await untilVisible(box, signal, effect.loadDelay)
  await playEffect(effect, box, signal)
}
