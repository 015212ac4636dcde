/** Tokens and private news travel over a socket: only the own machine is reached unencrypted. */
export function toSecureUrl(address: string): string {
  const url = new URL(address)
  if (!/^(localhost|127(\.\d+){3}|\[::1\])$/.test(url.hostname)) url.protocol = 'wss:'
  return url.href
}
