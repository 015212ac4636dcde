import { useEffect, useState } from 'react'
import type { AppBannerModel } from '#/model/common/client_init'
import { useBackGuard } from '#/overlay/back_guard'
import { router } from '#/router/app_router'
import { MainPageRoute, VomoAppStarterBannerRouter } from '#/router/routes'
import { randomItem } from '#/utils/numbers'
import { SpUtil } from '#/utils/sp_util'
import { tr } from '#/utils/translate'
import { VomoSimpleLightTextButton } from '#/widgets/buttons/vomo_simple_light_text_button'
import { BLUR, VomoNetworkImage } from '#/widgets/network_image'
import { useCountdown } from '#/widgets/use_countdown'
import { loadStartBanners, startBanners } from './start_banners'

/** Opens the main page, unless the user has already left the banner: this would close what they have opened since. */
const toMain = () => router.fullPath === VomoAppStarterBannerRouter.path && router.go(MainPageRoute())
const ignoreBackKey = () => {}

/**
 * Shows a random start banner for 5 seconds, then opens the main page. A tap on the banner also opens its link there.
 */
export function VomoAppStarBanner() {
  const [banner, setBanner] = useState(() => randomItem(startBanners()))
  useBackGuard(ignoreBackKey)
  useEffect(() => {
    if (!banner) void loadStartBanners().then((banners) => (banners.length ? setBanner(randomItem(banners)) : toMain()))
  }, [banner])
  return banner ? <Banner banner={banner} /> : null
}

function Banner({ banner: { name, pic, pichash, routeUrl } }: { banner: AppBannerModel }) {
  const { left } = useCountdown(5)
  useEffect(() => {
    if (!left) toMain()
  }, [left])
  const follow = async () => {
    if (routeUrl) await SpUtil.setString('splash_route_url', routeUrl) // the main page opens this link
    toMain()
  }
  return (
    <div className="relative size-full bg-page">
      <button className="size-full" aria-label={name || tr('Details')} onClick={follow}>
        <VomoNetworkImage src={pic} blurHash={pichash || BLUR} />
      </button>
      <VomoSimpleLightTextButton
        className="absolute right-16 bottom-24 h-32 w-60 truncate rounded-w-16 bg-black/10 text-white tabular-nums text-shadow-md sp-12"
        onClick={toMain}
      >
        {`${tr('Skip')} ${left}`}
      </VomoSimpleLightTextButton>
    </div>
  )
}
