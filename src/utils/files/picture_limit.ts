import { readPicture } from './picture_parts'
import { MOST_PIXELS } from './picture_size'

/** The highest number of pixels that all pictures in one effect file may have together. */
const MOST_OF_EFFECT = 8 * MOST_PIXELS

/**
 * Returns a function to call with each picture in an effect file. It returns false for pictures that must not be
 * decoded: GIFs, unknown formats, and those that are too large, alone or together with the previous ones.
 */
export function pictureLimit(): (picture: Uint8Array) => boolean {
  let left = MOST_OF_EFFECT
  return (picture) => {
    const { kind, width, height } = readPicture(picture) ?? { kind: 'gif', width: 0, height: 0 }
    const pixels = width * height
    if (kind === 'gif' || pixels > Math.min(MOST_PIXELS, left)) return false // a GIF's frames may be larger
    left -= pixels
    return true
  }
}
