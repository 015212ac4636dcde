/** Unpacked, a picture takes four bytes a pixel, however small its file is. No place of the application needs a larger one. */
export const MOST_PIXELS = 4096 * 4096

/** Whether a picture is too large to be shown. A browser knows that once it has loaded, and unpacks it only when it is seen. */
export const isHuge = ({ naturalWidth, naturalHeight }: HTMLImageElement): boolean =>
  naturalWidth * naturalHeight > MOST_PIXELS
