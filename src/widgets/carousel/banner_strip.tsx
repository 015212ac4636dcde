import { useState } from 'react'
import { tr } from '#/utils/translate'
import { VomoCustomLoaderNetworkImage } from '#/widgets/network_image'
import { Carousel } from './carousel'
import { PageMarks } from './page_marks'

interface StripBanner {
  readonly key: string | number
  readonly picture: string | null
  /** Link that a tap opens. If it is null, a tap does nothing. */
  readonly link: string | null
  readonly label?: string | null
}

interface Props {
  banners: readonly StripBanner[]
  /** Time until the next banner moves in, in milliseconds. */
  period: number
  /** Classes for the size and the margins. */
  className: string
}

/** Endless carousel of banners that moves on by itself. */
export function BannerStrip({ banners, period, className }: Props) {
  const [index, setIndex] = useState(0)
  return (
    <div className={`relative shrink-0 overflow-clip rounded-w-16 bg-white/5 ${className}`}>
      <Carousel index={index} onIndexChange={setIndex} autoplay={period}>
        {banners.map(({ key, picture, link, label }) => (
          <button
            key={key}
            aria-label={label || tr('Details')}
            className="size-full"
            onClick={async () => link && (await import('#/utils/links/link_handle')).LinkHandle.openUrl(link)}
          >
            <VomoCustomLoaderNetworkImage src={picture} width={343} className="h-full" loading="eager" />
          </button>
        ))}
      </Carousel>
      <PageMarks count={banners.length} index={index} className="absolute inset-x-0 bottom-10" />
    </div>
  )
}
