/** The highest number of pixels of a picture. Decoded, each takes 4 bytes of memory, however small the file is. */
export const MOST_PIXELS = 4096 * 4096

/** Whether a loaded picture is too large to show. Check before it is visible, as only then the browser decodes it. */
export const isHuge = ({ naturalWidth, naturalHeight }: HTMLImageElement): boolean =>
  naturalWidth * naturalHeight > MOST_PIXELS
