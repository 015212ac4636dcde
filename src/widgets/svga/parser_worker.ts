import { type Movie, parseSvga } from './vomo_parser'

async function read(file: Blob): Promise<Movie> {
  const movie = parseSvga(new Uint8Array(await file.arrayBuffer()))
  const pictures = new Map<string, ImageBitmap>()
  const decode = async ([key, bytes]: [string, Uint8Array<ArrayBuffer>]) => {
    pictures.set(key, await createImageBitmap(new Blob([bytes])))
  }
  // A picture that can't be decoded is left out.
  await Promise.allSettled([...movie.pictures].map(decode))
  return { ...movie, pictures }
}

addEventListener('message', async ({ data: file, ports: [port] }: MessageEvent<Blob>) => {
  try {
    const movie = await read(file)
    port!.postMessage({ movie }, [...movie.sprites.map(({ frames }) => frames.buffer), ...movie.pictures.values()])
  } catch (error) {
    port!.postMessage({ error })
  }
})
postMessage('started')
