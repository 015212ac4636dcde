import { envProd } from '#/config/env_prod'
import { VomoFileUtil } from './vomo_file_util'

const domain = `.${new URL(envProd.webRootUrl).hostname}`

const isOfWeb = ({ protocol }: URL) => /^https?:$/.test(protocol)

/** The storage of pictures stands under the domain of the web pages, or is a host of the settings. */
const isOwn = (url: URL) =>
  isOfWeb(url) && (`.${url.hostname}`.endsWith(domain) || envProd.pictureHosts.includes(url.hostname))

/** Where the official message service stores files. In its other domains, anybody can rent a place. */
const isOfMessages = (url: URL) => isOfWeb(url) && /(^|\.)(rich\.my-imcloud|imrich\.qcloud)\.com$/.test(url.hostname)

const isOfVideo = ({ searchParams }: URL) => searchParams.get('x-oss-process')?.startsWith('video/')

/** The address with an order for the object storage, if it is one that may carry it. */
function order(address: string, width: number, process: string, isAllowed: (url: URL) => boolean): string {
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

function from(address: string, isAllowed: (url: URL) => boolean): string {
  try {
    return isAllowed(new URL(address)) ? address : ''
  } catch {
    return ''
  }
}

/** Has the object storage make pictures fit for their place. Widths are in pixels. */
export const VomoImageUtils = {
  /** A picture that another user has named: only from where ours lie. Any other host would see who looks at it. */
  ofUser: (address: string) => from(address, isOwn),

  /** The same in private messages, whose service keeps pictures too, and where the user's own are still on the phone. */
  ofMessage: (address = '') =>
    from(address, (url) => isOwn(url) || isOfMessages(url) || url.protocol === 'blob:') || undefined,

  ossImageProcess: (address: string, width: number) =>
    order(address, width, 'image/resize,w_{},m_lfit', (url) => isOwn(url) && !isOfVideo(url)),

  /** The first picture of a video. */
  ossImageWithVideoProcess: (address: string, width: number) =>
    order(address, width, 'video/snapshot,t_1000,f_jpg,ar_auto,w_{}', () => true),

  /** The first of several addresses with commas between them: a picture, or that of a video. */
  getImageUrl(addresses: string, width: number): string {
    const [first = ''] = addresses.split(',')
    return VomoImageUtils[VomoFileUtil.getFileType(first) === 'video' ? 'ossImageWithVideoProcess' : 'ossImageProcess'](
      first,
      width,
    )
  },
}
