import { randomUUID } from 'node:crypto'
import { readdirSync } from 'node:fs'
import { createServer, type IncomingHttpHeaders, type IncomingMessage, type ServerResponse } from 'node:http'
import type { AddressInfo } from 'node:net'
import { join } from 'node:path'
import { text } from 'node:stream/consumers'
import { pathToFileURL } from 'node:url'
import { gzipSync } from 'node:zlib'
import { setting } from '../settings'
import { control } from './control'
import { serveFile } from './files'
import { inLanguage, userLanguages } from './languages'
import { accept } from './link'
import { serveMap } from './map'
import { applications, now, origin, refuse, reset, run, setOrigin } from './peer'
import { respond } from './respond'
import { exactJson, holder, sign } from './seal'

const secret = setting('SIGN_SECRET')

/** Starts the peer with all endpoints in `world/`, on the given port or a free one. */
export async function startPeer(port = 0) {
  const world = join(import.meta.dirname, 'world')
  for (const file of readdirSync(world, { recursive: true, encoding: 'utf8' }))
    if (file.endsWith('.ts')) await import(pathToFileURL(join(world, file)).href)
  const server = createServer(
    (request, response) => void serve(request, response).catch((error) => response.writeHead(500).end(`${error}`)),
  )
  server.keepAliveTimeout = 600_000
  await new Promise<void>((ready, fail) =>
    server
      .on('upgrade', (...link) => (isOurs(link[0]) ? accept(...link) : link[1].destroy()))
      .on('error', fail)
      .listen(port, '127.0.0.1', ready),
  )
  setOrigin(`http://127.0.0.1:${(server.address() as AddressInfo).port}`)
  reset()
  const stop = () =>
    new Promise((done) => {
      control.cutLinks()
      server.close(done).closeAllConnections()
    })
  return { ...control, origin, stop }
}

/**
 * Refuses requests from other websites, which could otherwise control this server. Browsers add the website as
 * `origin`, except to requests for public files such as pictures.
 */
const isOurs = ({ headers }: IncomingMessage) => !headers.origin || [origin, ...applications].includes(headers.origin)

async function serve(request: IncomingMessage, response: ServerResponse): Promise<unknown> {
  const { method = '', headers } = request
  if (!isOurs(request)) return response.writeHead(403).end()
  response.setHeader('access-control-allow-origin', '*')
  response.setHeader('access-control-allow-methods', '*')
  response.setHeader('access-control-allow-headers', headers['access-control-request-headers'] ?? '*')
  response.setHeader('access-control-expose-headers', '*')
  if (method === 'OPTIONS' || method === 'HEAD') return response.end()

  const { pathname, search, searchParams } = new URL(request.url!, origin)
  // Redirects other names of this server, such as `localhost`, to the address that all links use. Otherwise the
  // application would treat our games and web pages as third-party pages.
  if (pathname === '/' && headers.host !== new URL(origin).host)
    return response.writeHead(302, { location: origin }).end()
  const [, root, path = ''] = /^\/(tesk|control)(\/.*)/.exec(pathname) ?? []
  if (!root) return serveMap(response, pathname, searchParams) || serveFile(request, response, pathname)
  const body = await text(request)
  response.setHeader('content-type', 'application/json')
  if (root === 'control') {
    if (method !== 'POST') return response.writeHead(405).end()
    const result: unknown = await (control as Record<string, Function>)[path.slice(1)]!(...JSON.parse(body || '[]'))
    return response.end(JSON.stringify(result ?? null))
  }

  const name = `${method} ${path}`
  const query = parametersOf(searchParams)
  const answer = await respond({ method, path, query: search.slice(1), headers, body }, () => {
    if (!isSigned(method === 'GET' ? query : exactJson(body || '{}'), headers)) refuse(`${name}: wrong signature`, 401)
    const uid = caller(headers)
    if (uid) userLanguages.set(uid, headers.applanguage)
    return run(name, { timeZone: headers.timezone, ...query, ...JSON.parse(body || '{}') }, uid)
  })
  if (!answer) return request.socket.destroy()
  const { code, message, data, status = 200 } = answer
  const reply = inLanguage({ code, message, timestamp: `${now()}`, traceId: randomUUID(), data }, headers.applanguage)
  const isLong = reply.length > LONG && headers['accept-encoding']?.includes('gzip')
  response
    .writeHead(status, { v: now(), ...(isLong && { 'content-encoding': 'gzip' }) })
    .end(isLong ? gzipSync(reply, { level: 1 }) : reply)
}
/** Responses with at least this many characters are compressed. */
const LONG = 10_000
/** Returns the parameters of an address. A name that occurs more than once has a list as its value. */
function parametersOf(search: URLSearchParams): Record<string, unknown> {
  const values = [...new Set(search.keys())].map((name) => [name, search.getAll(name)] as const)
  return Object.fromEntries(values.map(([name, all]) => [name, all.length > 1 ? all : all[0]]))
}
/** Checks the signature. An empty `exposureRoomList` is signed, although the address doesn't contain it. */
const isSigned = (params: object, { v, b }: IncomingHttpHeaders) =>
  sign({ ...params, v, secret }) === b || sign({ ...params, exposureRoomList: '', v, secret }) === b
function caller(headers: IncomingHttpHeaders): number | undefined {
  const uid = holder(`${headers['oauth-token']}`, 'login')
  return `${uid}` === headers['pub-uid'] ? uid : undefined
}
