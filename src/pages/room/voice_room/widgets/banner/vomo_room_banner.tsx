import { appBannerProvider } from '#/services/state_manager/app_banner'
import { useWatch } from '#/state/use_state_object'
import { VomoCustomLoaderNetworkImage } from '#/widgets/network_image'
import { SmallCarousel } from './small_carousel'

interface Props {
  roomId: string
  position: number
}

/** Promotional banners in a small carousel. A tap opens the web page of a banner. */
export function VomoRoomBannerWidget({ roomId, position }: Props) {
  const banners = useWatch(appBannerProvider(position, roomId)).value?.list ?? []
  const show = async (index: number) => {
    const { VomoRoomBannerShowWidget } = await import('./vomo_room_banner_show')
    VomoRoomBannerShowWidget.show(roomId, banners, index)
  }
  if (!banners.length) return null
  return (
    <SmallCarousel className="h-48">
      {banners.map(({ id, name, pic }, i) => (
        <button key={id} aria-label={name ?? ''} className="size-full active:scale-97" onClick={() => show(i)}>
          <VomoCustomLoaderNetworkImage src={pic} size={48} loading="eager" className="rounded-w-8" />
        </button>
      ))}
    </SmallCarousel>
  )
}
