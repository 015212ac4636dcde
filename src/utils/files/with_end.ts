/**
 * Returns the file of a picture with the end marker of a JPEG. Without it, some browsers can't draw a copy that broke
 * off. Other formats ignore it. The result has no type, so that browsers never read it as an SVG. An SVG can use up any
 * amount of memory, whatever size it claims to have.
 */
export const withEnd = (file: Blob): Blob => new Blob([file, Uint8Array.of(0xff, 0xd9)])
