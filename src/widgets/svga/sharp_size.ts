import { MOST_PIXELS } from '#/utils/files/picture_size'
import type { Size } from './play_effect'

/**
 * Returns the size of the canvas for an effect: large enough for the screen, but not larger than in the file. It has an
 * upper limit for each side, since a file may claim to have any size, and several films share the largest canvas.
 */
export function sharpSize(film: Size, pixels: Size): Size {
  const most = Math.sqrt(MOST_PIXELS) / Math.max(film.width, film.height)
  const scale = Math.min(1, most, Math.max(pixels.width / film.width, pixels.height / film.height) || 1)
  return { width: Math.ceil(film.width * scale), height: Math.ceil(film.height * scale) }
}
