import { readPicture } from './picture_parts'
import { MOST_PIXELS } from './picture_size'

/** Of all pictures of one film. */
const MOST_OF_FILM = 8 * MOST_PIXELS

/** Tells of one picture of a film after another whether it may be unpacked, too. */
export function pictureLimit(): (picture: Uint8Array) => boolean {
  let left = MOST_OF_FILM
  return (picture) => {
    const { kind, width, height } = readPicture(picture) ?? { kind: 'gif', width: 0, height: 0 }
    const pixels = width * height
    if (kind === 'gif' || pixels > Math.min(MOST_PIXELS, left)) return false // frames of a GIF may exceed its size
    left -= pixels
    return true
  }
}
