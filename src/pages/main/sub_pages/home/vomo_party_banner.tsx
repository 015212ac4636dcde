import { lazyPage } from '#/router/lazy_page'
import { appBannerProvider } from '#/services/state_manager/app_banner'
import { useWatch } from '#/state/use_state_object'

const BannerStrip = lazyPage(async () => (await import('#/widgets/carousel/banner_strip')).BannerStrip)

interface Props {
  /** The place whose banners these are. */
  position: number
  /** How long each stays, in milliseconds. */
  period: number
  /** Its size and the room around it. */
  className: string
}

/** The banners of a place. They have their room from the start, and give it up when there are none. */
export function VomoPartyBanner({ position, period, className }: Props) {
  const { value, error } = useWatch(appBannerProvider(position))
  if ((value || error) && !value?.list.length) return null
  const banners = value?.list.map(({ id, name, pic, routeUrl }) => ({
    key: id,
    label: name,
    picture: pic,
    link: routeUrl,
  }))
  return (
    <div className={`shrink-0 rounded-w-16 bg-white/5 ${className}`}>
      <BannerStrip banners={banners ?? []} period={period} className="size-full" />
    </div>
  )
}
