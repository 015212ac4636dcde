import { lazyPage } from '#/router/lazy_page'
import { appBannerProvider } from '#/services/state_manager/app_banner'
import { useWatch } from '#/state/use_state_object'

const BannerStrip = lazyPage(async () => (await import('#/widgets/carousel/banner_strip')).BannerStrip)

interface Props {
  /** The server's number for a place in the application. Each place has its own banners. */
  position: number
  /** Time for which each banner is shown, in milliseconds. */
  period: number
  /** Classes for the size and the margins. */
  className: string
}

/**
 * Banners that change automatically. Keeps its height while they load. Renders nothing if there are none or the load
 * fails.
 */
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
