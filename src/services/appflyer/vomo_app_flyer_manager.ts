import { envProvider } from '#/config/env'
import { jsonObject } from '#/model/record'
import { type AttributionLink, attribution } from '#/platform/attribution'
import { otherApps } from '#/platform/other_apps'
import { router } from '#/router/app_router'
import { MainPageRoute } from '#/router/routes'
import { authenticationTokenProvider, authenticationUIDProvider } from '#/services/state_manager/authentication_state'
import { StateObject } from '#/state/state_object'
import { GameBrowserPage } from '#/utils/links/game_browser_page'
import { LinkHandle, parseLink } from '#/utils/links/link_handle'
import { Logger } from '#/utils/logger/logger'
import { SpUtil } from '#/utils/sp_util'

const isSignedIn = () => Boolean(authenticationUIDProvider().value && authenticationTokenProvider().value)

/**
 * Opens "vomo:" links that come from campaigns or other applications. If the user isn't signed in yet, or the main page
 * isn't open, the latest link is saved, and opened when the main page opens. This object has no state of its own.
 */
export class VomoAppFlyerManager extends StateObject<null> {
  #uid = ''

  build(): null {
    void this.#start()
    return null
  }

  /** Opens the saved link, if there is one. The main page calls this when it has opened. */
  async doActionAtMainPage(): Promise<void> {
    const saved = await SpUtil.getString('deep_link_content', '')
    if (!saved) return
    try {
      await this.processingLinkResult(jsonObject.read(JSON.parse(saved)), { fromMain: true })
    } catch (error) {
      Logger.error('parse_error', 'saved deep link', error)
      await SpUtil.setString('deep_link_content', '') // otherwise it would fail again at every start
    }
  }

  async processingLinkResult(link: AttributionLink, { fromMain = false } = {}): Promise<void> {
    const isReady = isSignedIn() && (fromMain || router.fullPath.startsWith(MainPageRoute.path))
    // Signing in sends the saved link to the server.
    const waiting = isReady ? '' : JSON.stringify({ ...link, appsflyerUID: this.#uid })
    await SpUtil.setString('deep_link_content', waiting)

    const first = `${link.deep_link_value ?? ''}`
    if (isReady || first.includes('invitationCode')) follow(first)
    const second = `${link.deep_link_sub1 ?? ''}`
    const seconds = Number(parseLink(second)?.searchParams.get('delayedTime'))
    if (isReady && seconds > 0) setTimeout(() => isSignedIn() && follow(second), seconds * 1000)
  }

  async #start() {
    otherApps.onLink((link) => void this.processingLinkResult({ deep_link_value: link }))
    const isFirst = await SpUtil.getBool('first_log_deep_link', true)
    try {
      this.#uid = await attribution.start(envProvider().state.appsFlyerDevKey, {
        onConversion: (link) => {
          if (!isFirst || !link.deep_link_value) return
          void SpUtil.setBool('first_log_deep_link', false)
          void this.processingLinkResult(link)
        },
        onDeepLink: (link) => void this.processingLinkResult(link),
        onError: (message) => Logger.network('response_error', 'AppsFlyer deep link error', message),
      })
      await SpUtil.setString('appsflyerUID', this.#uid)
    } catch (error) {
      Logger.network('appsflyer_init_failed', 'VomoAppFlyerManager start error', error)
    }
  }
}
export const vomoAppFlyerManagerProvider = VomoAppFlyerManager.provider('vomoAppFlyerManagerProvider', {
  ofPhone: true,
})

/**
 * Opens a "vomo:" link, and ignores all others. An invitation code is only saved, for the registration of a new user.
 */
function follow(link: string): void {
  const url = parseLink(link)
  if (url?.protocol !== 'vomo:') return
  const value = url.searchParams.get('value') ?? ''
  const segment = url.pathname.slice(url.pathname.lastIndexOf('/') + 1)
  if (segment === 'invitationCode') {
    if (!isSignedIn()) void SpUtil.setString('invitation_code', value)
  } else if (segment === 'game') {
    GameBrowserPage.showIfNone(value)
  } else LinkHandle.openUrlFromProvider(segment === 'h5' ? value : link)
}
