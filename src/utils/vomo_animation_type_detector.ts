const lottieKeys = ['v', 'fr', 'ip', 'op', 'w', 'h', 'layers']

/** The animation of a Lottie file, which is JSON, alone or in a zip archive. */
export async function readLottie(file: Blob): Promise<object | undefined> {
  const start = await file.slice(0, 2).text()
  if (start !== 'PK' && !start.trim().startsWith('{')) return
  const bytes = new Uint8Array(await file.arrayBuffer())
  try {
    const isJson = ({ name }: { name: string }) => name.endsWith('.json')
    const texts =
      start === 'PK' ? Object.values((await import('fflate')).unzipSync(bytes, { filter: isJson })) : [bytes]
    return texts
      .map((text): object => JSON.parse(new TextDecoder().decode(text)))
      .find((json) => lottieKeys.every((key) => key in json))
  } catch {}
}

/** What plays a file: "svga", "pag", "vap" (any MP4) or "lottie", the kind of a picture, such as "webp", or "unknown". */
export async function getAnimationType(file: Blob): Promise<string> {
  const picture = /^image\/([^;]+)/.exec(file.type)?.[1]
  if (picture) return picture
  const bytes = new Uint8Array(await file.slice(0, 12).arrayBuffer())
  const start = String.fromCharCode(...bytes)
  const [method, flags] = bytes
  if (start.startsWith('svga') || (method === 0x78 && (method * 256 + flags!) % 31 === 0)) return 'svga'
  if (start.startsWith('PAG')) return 'pag'
  if (start.slice(4, 8) === 'ftyp') return 'vap'
  return (await readLottie(file)) ? 'lottie' : 'unknown'
}
