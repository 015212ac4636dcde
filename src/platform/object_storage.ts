import type { UploadParam } from '#/model/common/upload_param'
import { serverNow } from '#/utils/server_clock'
import { anySignal, waitUnlessAborted } from '#/utils/wait'
import { network } from './network'

/** Milliseconds after which an upload is aborted, including its retries. Every 25 bytes of the file add 1 ms. */
const TIMEOUT = 120_000
const BYTES_PER_MS = 25
/**
 * Milliseconds to wait after each failed attempt. The 0 marks the last attempt. Retries are safe: storing a file twice
 * does no harm.
 */
const DELAYS = [1000, 4000, 0]

/** Uploads files, with temporary credentials that the server issues for each. */
export const objectStorage = {
  async put(credentials: UploadParam, path: string, object: Blob, end: AbortSignal): Promise<void> {
    const { accessKeyId, accessKeySecret, securityToken, endpoint, bucket } = credentials
    const address = new URL(endpoint.includes('://') ? endpoint : `https://${endpoint}`)
    const isHostName = /[a-z]/i.test(address.hostname)
    if (isHostName) address.hostname = `${bucket}.${address.hostname}`
    address.pathname = isHostName ? path : `${bucket}/${path}`

    const type = object.type || 'application/octet-stream'
    const own = { 'x-oss-date': new Date(serverNow()).toUTCString(), 'x-oss-security-token': securityToken }
    const lines = Object.entries(own).map(([name, value]) => `${name}:${value}`)
    const signature = await sign(
      accessKeySecret,
      ['PUT', '', type, own['x-oss-date'], ...lines, `/${bucket}/${path}`].join('\n'),
    )
    const headers = { ...own, 'content-type': type, authorization: `OSS ${accessKeyId}:${signature}` }
    const signal = anySignal(end, AbortSignal.timeout(TIMEOUT + Math.ceil(object.size / BYTES_PER_MS)))
    for (const delay of DELAYS) {
      const reply = await network.fetch(address, { method: 'PUT', headers, body: object, signal }).catch((error) => {
        if (signal.aborted || !delay) throw error
      })
      if (reply?.ok) return
      if (reply && (reply.status < 500 || !delay)) throw new Error(`The storage refused an upload: ${reply.status}`)
      await waitUnlessAborted(signal, delay)
    }
  },
}

async function sign(secret: string, text: string): Promise<string> {
  const bytes = (part: string) => new TextEncoder().encode(part)
  const key = await crypto.subtle.importKey('raw', bytes(secret), { name: 'HMAC', hash: 'SHA-1' }, false, ['sign'])
  return btoa(String.fromCharCode(...new Uint8Array(await crypto.subtle.sign('HMAC', key, bytes(text)))))
}
