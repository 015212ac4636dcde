import { MOST_PIXELS } from '#/utils/files/picture_size'
import type { Size } from './play_effect'

/** A film is as sharp as the screen shows it, but no sharper than its file, whose size can say anything. */
export function sharpSize(film: Size, pixels: Size): Size {
  const most = Math.sqrt(MOST_PIXELS / film.width / film.height)
  const scale = Math.min(1, most, Math.max(pixels.width / film.width, pixels.height / film.height) || 1)
  return { width: Math.ceil(film.width * scale), height: Math.ceil(film.height * scale) }
}
