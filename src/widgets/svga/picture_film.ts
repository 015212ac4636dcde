import { loadPicture } from './canvas'
import type { OpenFilm } from './play_effect'

/** Opens a still picture as an effect. It disappears at once, unless `loop` or `rests` keeps it on the screen. */
export const openPicture: OpenFilm = async (file) => ({
  view: await loadPicture(file),
  duration: 0,
  close() {},
})
