import { prepareHome } from '#/pages/main/prepare_home'
import { router } from '#/router/app_router'
import { LoginPageRoute, MainPageRoute, PerfectInfoPageRoute, VomoAppStarterBannerRouter } from '#/router/routes'
import { client } from '#/services/api/common/client'
import { HttpError } from '#/services/http/http_client'
import { isSessionExpired, ReplyCode } from '#/services/http/reply_code'
import { authenticationTokenProvider, authenticationUIDProvider } from '#/services/state_manager/authentication_state'
import { tryAutoLogin } from '#/services/state_manager/auto_login'
import { AsyncStateObject } from '#/state/state_object'
import { SpUtil } from '#/utils/sp_util'
import { importWhenIdle, retryImport } from '#/utils/wait'
import { loadStartBanners } from './start_banners'

/** Whether the account is banned or its session has expired. The user then has to sign in again. */
const isShutOut = (error: unknown) =>
  error instanceof HttpError && (error.code === ReplyCode.banned || isSessionExpired(error.code))

/** Starts the services that no page waits for: campaign links and traffic statistics. */
async function startServices(): Promise<void> {
  const [{ vomoAppFlyerManagerProvider }, { vomoTrafficStatsServiceProvider }] = await Promise.all([
    importWhenIdle(() => import('#/services/appflyer/vomo_app_flyer_manager')),
    importWhenIdle(() => import('#/services/traffic_stats/vomo_traffic_stats_service')),
  ])
  vomoAppFlyerManagerProvider()
  vomoTrafficStatsServiceProvider()
}

/** Restores the last login, then opens the first page: main page, banner, sign-in page or profile form. */
export class AppStarter extends AsyncStateObject<void> {
  async build(): Promise<void> {
    void SpUtil.setBool('is_first_open', false)
    const isLatest = this.latest()
    const location = await this.#findLocation()
    if (!isLatest()) return
    router.go(location)
    void startServices()
  }

  async #findLocation(): Promise<string> {
    const login = await Promise.all([authenticationUIDProvider().future, authenticationTokenProvider().future])
    if (!login.every(Boolean)) {
      await retryImport(LoginPageRoute.load)
      return LoginPageRoute()
    }
    // Most users continue to the main page. So its code and data are loaded while the login is still being checked. The
    // data is kept until this object is disposed.
    MainPageRoute.load().catch(() => {}) // opening the page retries the import
    this.onDispose(prepareHome())
    const banners = loadStartBanners()
    const status = await tryAutoLogin().catch((error) => {
      if (isShutOut(error)) return 'needLogin'
      throw error
    })
    if (status === 'needLogin') return LoginPageRoute()
    if (status === 'ok') return (await banners).length ? VomoAppStarterBannerRouter() : MainPageRoute()
    const { isoCode } = await client.getDefaultCountry()
    return PerfectInfoPageRoute({ countryISOCode: isoCode })
  }
}
export const appStarterProvider = AppStarter.provider('appStarterProvider')
