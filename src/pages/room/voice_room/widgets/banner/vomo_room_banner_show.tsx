import { useState } from 'react'
import type { AppBannerModel } from '#/model/common/client_init'
import { overlay } from '#/overlay/overlay'
import { EmbeddedWebPage } from '#/pages/browser/embedded_web_page'
import { pageInfoOf } from '#/pages/browser/page_info'
import { CommonUtils } from '#/utils/links/common_utils'
import { translation } from '#/utils/translate'
import { VomoDialogIcon } from '#/widgets/dialogs/vomo_dialog_icon'
import { VomoNetworkImage } from '#/widgets/network_image'

type Banners = readonly AppBannerModel[]

/** A sheet that shows the web page of one banner, with tabs to switch to the others. */
export const VomoRoomBannerShowWidget = {
  show: (roomId: string, banners: Banners, index: number) =>
    void overlay.show((close) => <BannerPages roomId={roomId} banners={banners} first={index} close={close} />, {
      alignment: 'bottom',
    }),
}

/**
 * Returns a banner's URL with the room ID and the language. They replace placeholders in the URL, and are also appended
 * as query parameters, since some pages read only those.
 */
function bannerAddress(routeUrl: string, roomId: string): string {
  const { language } = translation.state
  const address = CommonUtils.fillIn(routeUrl, { roomId, language })
  return `${address}${address.includes('=') ? '&' : '?'}language=${language}&roomId=${roomId}`
}

/**
 * Returns the height of the sheet as a CSS length. If the URL sets `ratio` (height divided by width), the web page gets
 * that shape, plus 96 units for the tabs. Otherwise the sheet takes 75% of the screen.
 */
function heightOf(routeUrl: string): string {
  const ratio = Number(pageInfoOf(routeUrl)?.ratio)
  return ratio > 0 ? `calc(${100 * ratio}cqw + 96 * var(--w))` : '75cqh'
}

interface Props {
  roomId: string
  banners: Banners
  first: number
  close: () => void
}

function BannerPages({ roomId, banners, first, close }: Props) {
  const [index, setIndex] = useState(first)
  const { name, routeUrl } = banners[index]!
  const address = routeUrl ?? ''
  return (
    <div
      className="flex max-h-full w-full flex-col overflow-clip rounded-t-w-16 bg-black transition-[height] duration-200"
      style={{ height: heightOf(address) }}
    >
      <VomoDialogIcon className="my-6 w-32 bg-white/10" />
      <div role="tablist" className="flex h-80 shrink-0 items-center gap-8 overflow-x-auto px-16">
        {banners.map(({ id, name, pic, pichash }, i) => (
          <button
            key={id}
            role="tab"
            aria-selected={i === index}
            aria-label={name ?? ''}
            className="shrink-0 rounded-w-10 border-2 border-transparent aria-selected:border-main-primary"
            onClick={() => setIndex(i)}
          >
            <VomoNetworkImage src={pic} blurHash={pichash} width={70} height={50} className="rounded-w-8" />
          </button>
        ))}
      </div>
      <div className="min-h-0 grow">
        <EmbeddedWebPage key={index} url={bannerAddress(address, roomId)} title={name ?? ''} close={close} />
      </div>
    </div>
  )
}
