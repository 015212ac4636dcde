import { envProd } from '#/config/env_prod'
import { VomoFileUtil } from './vomo_file_util'

const domain = `.${new URL(envProd.webRootUrl).hostname}`

const isHttp = ({ protocol }: URL) => /^https?:$/.test(protocol)

/** Whether an address is in our picture storage: on the domain of our web pages, or on one of the `pictureHosts`. */
const isInOurStorage = (url: URL) =>
  isHttp(url) && (`.${url.hostname}`.endsWith(domain) || envProd.pictureHosts.includes(url.hostname))

/** Whether an address is in the chat service's storage. On other domains of its provider, anybody can store files. */
const isInChatStorage = (url: URL) => isHttp(url) && /(^|\.)(rich\.my-imcloud|imrich\.qcloud)\.com$/.test(url.hostname)

const isOfVideo = ({ searchParams }: URL) => searchParams.get('x-oss-process')?.startsWith('video/')

/**
 * Adds a command to an address, by which the object storage scales or converts the picture. Returns the address
 * unchanged if `isAllowed` returns false for it, or if `width` isn't positive.
 */
function withProcessing(address: string, width: number, process: string, isAllowed: (url: URL) => boolean): string {
  if (!(width > 0) || !/^https?:/i.test(address)) return address
  try {
    const url = new URL(address)
    if (!isAllowed(url)) return address
    url.searchParams.set('x-oss-process', process.replace('{}', `${Math.trunc(width)}`))
    return url.href
  } catch {
    return address
  }
}

function ifAllowed(address: string, isAllowed: (url: URL) => boolean): string {
  try {
    return isAllowed(new URL(address)) ? address : ''
  } catch {
    return ''
  }
}

/** Checks addresses of pictures, and adds the command to scale them. Widths are in pixels. */
export const VomoImageUtils = {
  /**
   * Returns the address of a picture from another user, or an empty string if it isn't in our storage. Any other host
   * could find out who views the picture.
   */
  ofUser: (address: string) => ifAllowed(address, isInOurStorage),

  /**
   * Returns the address of a picture in a private message if it is in our storage, in the chat service's storage, or
   * still on this phone. Otherwise returns undefined.
   */
  ofMessage: (address = '') =>
    ifAllowed(address, (url) => isInOurStorage(url) || isInChatStorage(url) || url.protocol === 'blob:') || undefined,

  ossImageProcess: (address: string, width: number) =>
    withProcessing(address, width, 'image/resize,w_{},m_lfit', (url) => isInOurStorage(url) && !isOfVideo(url)),

  /** Returns the address of a still picture from a video: the frame after one second, scaled to `width`. */
  ossImageWithVideoProcess: (address: string, width: number) =>
    withProcessing(address, width, 'video/snapshot,t_1000,f_jpg,ar_auto,w_{}', () => true),

  /**
   * Returns the address of a scaled picture for the first of several comma-separated addresses. If that is a video, the
   * picture shows one frame of it.
   */
  getImageUrl(addresses: string, width: number): string {
    const [first = ''] = addresses.split(',')
    return VomoImageUtils[VomoFileUtil.getFileType(first) === 'video' ? 'ossImageWithVideoProcess' : 'ossImageProcess'](
      first,
      width,
    )
  },
}
