import { loadPicture } from './canvas'
import type { OpenFilm } from './play_effect'

/** A picture stays for as long as it may; played once, it is over at once. */
export const openPicture: OpenFilm = async (file) => ({
  view: await loadPicture(file),
  duration: 0,
  close() {},
})
