/**
 * Changes a WebSocket address to `wss:`, since tokens and private data are sent over it. Only addresses of this
 * computer may stay unencrypted.
 */
export function toSecureUrl(address: string): string {
  const url = new URL(address)
  if (!/^(localhost|127(\.\d+){3}|\[::1\])$/.test(url.hostname)) url.protocol = 'wss:'
  return url.href
}
