/** Whether a file is a GIF picture. One that can't be read isn't. */
export const isGIF = async (file: Blob): Promise<boolean> =>
  /^GIF8[79]a/.test(
    await file
      .slice(0, 6)
      .text()
      .catch(() => ''),
  )

/** Whether a file is a WebP picture of two or more frames. */
export async function isAnimatedImage(file: Blob): Promise<boolean> {
  const bytes = new DataView(await file.arrayBuffer())
  const name = (at: number) => (at + 8 <= bytes.byteLength ? bytes.getUint32(at) : 0)
  if (name(0) !== RIFF || name(8) !== WEBP) return false
  let frames = 0
  for (let at = 12; name(at); at += 8 + 2 * Math.ceil(bytes.getUint32(at + 4, true) / 2))
    if (name(at) === ANMF) frames++
  return frames >= 2
}
const [RIFF, WEBP, ANMF] = [0x52494646, 0x57454250, 0x414e4d46]

/** Whether a picture moves. */
export const isAnimated = async (file: Blob): Promise<boolean> => (await isGIF(file)) || isAnimatedImage(file)
