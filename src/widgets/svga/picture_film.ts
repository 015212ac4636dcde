import { withPicture } from '#/utils/files/decode_picture'
import { isAnimated } from '#/utils/files/is_animated'
import { loadPicture, sharpCanvas } from './canvas'
import type { OpenFilm } from './play_effect'

/**
 * Animated pictures with more pixels than a phone's screen show only their first frame, since the browser decodes each
 * frame again.
 */
const MOST_MOVING = 1080 * 2400

/** Opens a picture as an effect. It disappears at once, unless `loop` or `rests` keeps it on the screen. */
export const openPicture: OpenFilm = async (file, _, pixels) => {
  const picture = await loadPicture(file)
  const film = { view: picture, duration: 0, close() {} }
  if (picture.width * picture.height <= MOST_MOVING || !(await isAnimated(file))) return film
  picture.src = '' // frees its memory
  const view = await withPicture(file, (first) => {
    const view = sharpCanvas(first, pixels)
    view.getContext('2d')!.drawImage(first, 0, 0, view.width, view.height)
    return view
  })
  return { ...film, view }
}
