import type { Size } from './play_effect'

/** A film is as sharp as the screen shows it, but no sharper than its file. */
export function sharpSize(film: Size, pixels: Size): Size {
  const scale = Math.min(1, Math.max(pixels.width / film.width, pixels.height / film.height) || 1)
  return { width: Math.ceil(film.width * scale), height: Math.ceil(film.height * scale) }
}
