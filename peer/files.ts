import { createHmac, randomUUID } from 'node:crypto'
import { readFile } from 'node:fs/promises'
import type { IncomingHttpHeaders, IncomingMessage, ServerResponse } from 'node:http'
import { extname, join } from 'node:path'
import { buffer } from 'node:stream/consumers'
import { gzipSync } from 'node:zlib'
import { applications, get, int, now, onReset, origin } from './peer'

/**
 * Folders that are served: the peer's files, the built application and test pages, pictures, and the fonts in `faces`.
 */
const fonts = ['@fontsource/poppins', '@fontsource-variable/cairo'].map((face) => `../node_modules/${face}`)
const folders = ['files', 'dist', '../e2e/dist', '../public', ...fonts].map((folder) =>
  join(import.meta.dirname, folder),
)
const types: Record<string, string> = {
  '.css': 'text/css',
  '.gif': 'image/gif',
  '.html': 'text/html',
  '.jpg': 'image/jpeg',
  '.js': 'text/javascript',
  '.json': 'application/json',
  '.mp4': 'video/mp4',
  '.png': 'image/png',
  '.svg': 'image/svg+xml',
  '.wasm': 'application/wasm',
  '.webm': 'video/webm',
  '.webp': 'image/webp',
  '.woff2': 'font/woff2',
}
/** Security policy of our own pages: only the application may show them in a frame. */
const pagePolicy = `frame-ancestors 'self' ${applications.join(' ')}`
/**
 * Security policy of uploads. Users can upload web pages, too. Their scripts don't run, and they can't access our
 * origin.
 */
const uploadPolicy = 'sandbox'
/** Compressed scripts and styles by path. They never become stale, because a new build gives them new names. */
const compressed = new Map<string, Buffer>()
const uploads = new Map<string, Buffer>()
const keys = new Map<string, { accessKeySecret: string; securityToken: string; until: number }>()
onReset(() => {
  uploads.clear()
  keys.clear()
})

/** Returns the permission to upload one file within 15 minutes. */
function permit() {
  const path = `pictures/${randomUUID()}`
  const key = { accessKeySecret: randomUUID(), securityToken: randomUUID(), until: now() + 900_000 }
  keys.set(path, key)
  const place = { endpoint: origin, region: 'local', bucket: 'uploads', path, domain: `${origin}/uploads` }
  return { ...key, ...place, accessKeyId: 'local', expiration: new Date(key.until).toISOString() }
}
get('/api/resource/header-upload-param', {}, permit)
get('/api/resource/header-upload-param/list', { num: int }, ({ num }) => Array.from({ length: num }, permit))

/**
 * Accepts uploads (PUT) and serves files. `/picture/🌹.svg` is a picture of any letter or emoji. The preview of a video
 * is the WebP file with the same name; uploaded videos share one.
 */
export async function serveFile(request: IncomingMessage, response: ServerResponse, path: string): Promise<void> {
  if (request.method === 'PUT') {
    const object = path.replace(/^\/(uploads\/)?/, '/uploads/')
    const allowed = mayStore(object, request.headers)
    if (allowed) uploads.set(object, await buffer(request))
    return void response.writeHead(allowed ? 200 : 403).end()
  }
  const letter = decodeURIComponent(/^\/picture\/(.+)\.svg$/.exec(path)?.[1] ?? '')
  const isSnapshot = request.url?.includes('x-oss-process=video')
  const upload = uploads.get(path)
  const name = letter
    ? `/demo/emoji/${letter.codePointAt(0)!.toString(16)}.webp`
    : upload && isSnapshot
      ? '/demo/covers/stage.webp'
      : path.replace(/\/$/, '/index.html').replace(/\.mp4$/, isSnapshot ? '.webp' : '.mp4')
  const file = () => Promise.any(folders.map((folder) => readFile(join(folder, name)))).catch(() => undefined)
  const stored = isSnapshot ? await file() : (upload ?? (await file()))
  const bytes = stored ?? (letter && drawn(letter))
  if (!bytes) console.error(`peer: there is no file ${path}`)
  const ending = extname(stored ? name : path)
  // Uploaded SVGs get no picture type, so that no browser draws them: a small one can unfold to a million shapes.
  const known = upload && ending === '.svg' ? undefined : types[ending]
  const type = {
    'content-type': known ?? 'application/octet-stream',
    'content-security-policy': upload ? uploadPolicy : pagePolicy,
  }
  if (bytes && /^\/code\/.+\.(js|css)$/.test(name) && request.headers['accept-encoding']?.includes('gzip')) {
    if (!compressed.has(name)) compressed.set(name, gzipSync(bytes))
    return void response.writeHead(200, { ...type, 'content-encoding': 'gzip' }).end(compressed.get(name))
  }
  // Video players request a file in parts.
  const [, start, end] = /^bytes=(\d+)-(\d*)$/.exec(request.headers.range ?? '') ?? []
  if (!bytes || start === undefined) return void response.writeHead(bytes ? 200 : 404, type).end(bytes)
  const part = Buffer.from(bytes).subarray(Number(start), end ? Number(end) + 1 : undefined)
  const range = `bytes ${start}-${Number(start) + part.length - 1}/${Buffer.byteLength(bytes)}`
  response.writeHead(206, { ...type, 'accept-ranges': 'bytes', 'content-range': range }).end(part)
}
/** The largest accepted difference between the phone's clock and the server's, in milliseconds. */
const LARGEST_SKEW = 15 * 60_000

function mayStore(object: string, headers: IncomingHttpHeaders): boolean {
  const key = keys.get(object.replace(/^\/uploads\/|\.\w+$/g, ''))
  const clock = Date.parse(`${headers['x-oss-date']}`)
  if (!(Math.abs(clock - now()) < LARGEST_SKEW)) return false
  if (!key || key.until < now() || key.securityToken !== headers['x-oss-security-token']) return false
  const own = Object.keys(headers)
    .filter((name) => name.startsWith('x-oss-'))
    .sort()
    .map((name) => `${name}:${headers[name]}`)
  const signed = [
    'PUT',
    headers['content-md5'] ?? '',
    headers['content-type'] ?? '',
    headers['x-oss-date'],
    ...own,
    object,
  ].join('\n')
  return (
    headers.authorization === `OSS local:${createHmac('sha1', key.accessKeySecret).update(signed).digest('base64')}`
  )
}
function drawn(text: string): string {
  const [letter = ''] = text.replace(/[<&]/g, '')
  const hue = (47 * text.charCodeAt(0) + 90 * text.length) % 360
  return `<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 100 100"><rect width="100" height="100" fill="hsl(${hue} 55% 45%)"/>
<text x="50" y="54" font-size="52" font-family="sans-serif" fill="#fff" text-anchor="middle" dominant-baseline="middle">${letter}</text></svg>`
}
