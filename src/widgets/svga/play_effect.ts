import type { AssetAnimation } from '#/gen/assets'
import { VomoResLoader } from '#/services/cache_manager/vomo_res_loader'
import type { Unsubscribe } from '#/state/notifier'
import { getAnimationType } from '#/utils/files/vomo_animation_type_detector'
import { isMotionReduced } from '#/utils/motion'
import { anySignal, waitUnlessAborted } from '#/utils/wait'
import { untilVisible, watchVisibility } from '#/utils/watch_visibility'

/** Milliseconds after which an effect ends that others may wait for, whatever its file says. */
const LONGEST = 120_000
/** Milliseconds that a picture may be late before its film waits for it. */
const LONGEST_DELAY = 250
/** Milliseconds that a film may take longer than its file says. */
const PATIENCE = 10_000

export interface Effect {
  /** The address of an SVGA, PAG, VAP, MP4, Lottie or picture file, one that the application ships, or the file itself. */
  src: AssetAnimation | (string & {}) | Blob
  /** Plays until it is taken away. */
  loop?: boolean | undefined
  /** Milliseconds that a loop must have been in sight before it is loaded. */
  patience?: number | undefined
  /** Which share of its first run a loop leaves out. */
  startAt?: number | undefined
  /** Stays on its first picture without playing, or on its last one when it has run out. */
  rests?: 'first' | 'last' | undefined
  fit?: 'cover' | 'contain' | undefined
  /** Addresses of pictures that take the place of the file's own, by their names in the file. */
  pictures?: Readonly<Record<string, string>> | undefined
  hasRoundPictures?: boolean | undefined
  /** Texts, written into the places that have these names in the file. */
  texts?: Readonly<Record<string, string>> | undefined
  /** Called with the first picture. */
  onStart?: (() => void) | undefined
}

/** An effect file that is ready to play. */
interface Film {
  readonly view: HTMLElement
  /** Of one run, in milliseconds. */
  readonly duration: number
  /** Pictures a second. A film without is drawn whenever the screen is. */
  readonly rate?: number
  /** Shows a moment of the run, maybe a little later. A view that needs no drawing has none. */
  draw?(time: number): unknown
  /** The time of a film that runs by itself, such as a video. It stands still until `start`. */
  readonly clock?: { start(): Promise<unknown>; time(): number } | undefined
  close(): void
}
export interface Size {
  readonly width: number
  readonly height: number
}
/** `pixels` are those of the screen that the effect fills. */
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
    // In the background a browser starts no films, so the file may be sound.
    const again = document.hidden ? undefined : await VomoResLoader.reload(src, file)
    if (!again) throw error
    return openFile(again, effect, pixels)
  }
}

/** Calls back when a film has its next picture. */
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
 * Draws a film until its last picture is shown. While it is in sight, its time advances only as pictures are drawn, so that
 * slow phones show all of it. Out of sight it follows the clock. If the user wants less motion, a loop stands still in its
 * middle.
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

/** Plays a film. Unless it is a loop it ends in any case, even if it can't be drawn. */
function run(film: Film, effect: Effect, signal: AbortSignal): Promise<void> {
  const over = new AbortController()
  const playing = anySignal(signal, over.signal)
  const limit = effect.loop ? undefined : Math.min(film.duration + PATIENCE, LONGEST)
  return Promise.race([drawAll(film, effect, playing), waitUnlessAborted(playing, limit)]).finally(() => over.abort())
}

const fits = { cover: 'object-cover', contain: 'object-contain' }

/** Milliseconds. Others may wait for the end of what plays once. */
const LONGEST_OPENING = 30_000

/**
 * Plays an effect in a box, until it has run out or the signal ends it. Fails when it can't be played.
 * A loop that fails on its way begins again, since the phone may take away what it is drawn with.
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
  await untilVisible(box, signal, effect.patience)
  await playEffect(effect, box, signal)
}
