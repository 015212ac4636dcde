import { appBannerProvider } from '#/services/state_manager/app_banner'
import { useWatch } from '#/state/use_state_object'
import { BannerStrip } from '#/widgets/carousel/banner_strip'

interface Props {
  /** The place whose banners these are. */
  position: number
  /** How long each stays, in milliseconds. */
  period: number
  /** Its size and the room around it. */
  className: string
}

/** The banners of a place. They have their room from the start, and give it up when there are none. */
export function VomoPartyBanner({ position, ...look }: Props) {
  const { value, error } = useWatch(appBannerProvider(position))
  if ((value || error) && !value?.list.length) return null
  const banners = value?.list.map(({ id, name, pic, routeUrl }) => ({
    key: id,
    label: name,
    picture: pic,
    link: routeUrl,
  }))
  return <BannerStrip banners={banners ?? []} {...look} />
}
