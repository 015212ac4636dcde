import { useState } from 'react'
import { appBannerProvider } from '../../../../services/state_manager/app_banner'
import { useWatch } from '../../../../state/use_state_object'
import { tr } from '../../../../utils/translate'
import { Carousel } from '../../../../widgets/carousel'
import { VomoCustomLoaderNetworkImage } from '../../../../widgets/network_image'
import { PageMarks } from '../../../../widgets/page_marks'

interface Props {
  /** The place whose banners these are. */
  position: number
  /** How long each stays, in milliseconds. */
  period: number
  /** Its size and the room around it. */
  className: string
}

/** The banners of a place, in an endless round. They have their room from the start, and give it up when there are none. */
export function VomoPartyBanner({ position, period, className }: Props) {
  const { value } = useWatch(appBannerProvider(position))
  const [index, setIndex] = useState(0)
  if (value && !value.list.length) return null
  return (
    <div className={`relative shrink-0 overflow-clip rounded-w-16 bg-white/5 ${className}`}>
      <Carousel index={index} onIndexChange={setIndex} autoplay={period}>
        {value?.list.map(({ id, name, pic, routeUrl }) => (
          <button
            key={id}
            aria-label={name || tr('Details')}
            className="size-full"
            onClick={async () =>
              routeUrl && (await import('../../../../utils/link_handle')).LinkHandle.openUrl(routeUrl)
            }
          >
            <VomoCustomLoaderNetworkImage src={pic} width={343} height={100} loading="eager" />
          </button>
        ))}
      </Carousel>
      <PageMarks count={value?.list.length ?? 0} index={index} className="absolute inset-x-0 bottom-10" />
    </div>
  )
}
