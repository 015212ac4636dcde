import { lasting, started } from '../../utils/sharing'
import type { Movie } from './vomo_parser'

const parser = lasting(() => started(new Worker(new URL('./parser_worker.ts', import.meta.url), { type: 'module' })))

/** Reads a file apart from the page, which goes on drawing meanwhile. */
async function parse(file: Blob): Promise<Movie> {
  const worker = await parser()
  const { port1: reply, port2 } = new MessageChannel()
  return new Promise<Movie>((resolve, reject) => {
    reply.onmessage = ({ data }) => (data.movie ? resolve(data.movie) : reject(data.error))
    worker.postMessage(file, [port2])
  }).finally(() => reply.close())
}

const movies = new Map<Blob, { movie: Promise<Movie>; users: number }>()

/** The movie of a file, read once for all who show it at the same time. Each of them releases it. */
export function borrowMovie(file: Blob): Promise<Movie> {
  const shared = movies.get(file) ?? { movie: parse(file), users: 0 }
  movies.set(file, shared)
  shared.users++
  return shared.movie.catch((error) => {
    returnMovie(file)
    throw error
  })
}

export function returnMovie(file: Blob): void {
  const shared = movies.get(file)!
  if (--shared.users > 0) return
  movies.delete(file)
  shared.movie.then(
    ({ pictures }) => pictures.forEach((picture) => void picture.close()),
    () => {},
  )
}
