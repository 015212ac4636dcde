import { loadPicture } from './canvas'
import type { OpenFilm } from './play_effect'

/** Opens a still picture as an effect. Its duration is 0, so it disappears at once, unless `loop` or `rests` is set. */
export const openPicture: OpenFilm = async (file) => ({
  view: await loadPicture(file),
  duration: 0,
  close() {},
})
