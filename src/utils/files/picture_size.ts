/** Pictures with more pixels aren't shown. Decoded, each pixel takes 4 bytes of memory, however small the file is. */
export const MOST_PIXELS = 4096 * 4096

/**
 * Whether a loaded picture has too many pixels. Check this while it is hidden: the browser decodes it when it is shown.
 */
export const isHuge = ({ naturalWidth, naturalHeight }: HTMLImageElement): boolean =>
  naturalWidth * naturalHeight > MOST_PIXELS
