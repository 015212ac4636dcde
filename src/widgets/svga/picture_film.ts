import { loadPicture } from './canvas'
import type { OpenFilm } from './play_effect'

/** Opens a still picture. Its duration is 0: unless it is a loop, it ends at once. */
export const openPicture: OpenFilm = async (file) => ({
  view: await loadPicture(file),
  duration: 0,
  close() {},
})
