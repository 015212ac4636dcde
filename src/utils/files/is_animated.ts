import { readPicture } from './picture_parts'

/** Whether a file is a GIF, by its first bytes. Resolves with false if the file can't be read. */
export const isGIF = async (file: Blob): Promise<boolean> =>
  /^GIF8[79]a/.test(
    await file
      .slice(0, 6)
      .text()
      .catch(() => ''),
  )

/** Whether a file is a WebP or PNG picture with at least two frames. */
export async function isAnimatedImage(file: Blob): Promise<boolean> {
  const picture = readPicture(new Uint8Array(await file.arrayBuffer()))
  let frames = 0
  try {
    for (const { name } of picture?.parts() ?? []) if (name === 'ANMF' || name === 'fcTL') frames++
  } catch {} // the file is damaged
  return frames >= 2
}

/** Whether a picture is animated. Every GIF counts as animated. */
export const isAnimated = async (file: Blob): Promise<boolean> => (await isGIF(file)) || isAnimatedImage(file)
