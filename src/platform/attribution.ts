import { isNative } from './native'

/** A link that brought the user here, with whatever its campaign says. */
export type AttributionLink = Readonly<Record<string, unknown>>
export interface AttributionListener {
  /** The install was traced to a campaign. */
  onConversion(link: AttributionLink): void
  /** The application was opened by a link. */
  onDeepLink(link: AttributionLink): void
  onError(message: string): void
}

/** The service that tells where installs come from. */
export interface Attribution {
  /** Gives the service's own id of this install. */
  start(devKey: string, listener: AttributionListener): Promise<string>
  setUserID(uid: string): void
}

/** Browsers have no installs. */
const browserAttribution: Attribution = {
  start: async () => '',
  setUserID() {},
}

const plugin = () => import('appsflyer-capacitor-plugin')
const capacitorAttribution: Attribution = {
  async start(devKey, { onConversion, onDeepLink, onError }) {
    const { AFConstants, AppsFlyer } = await plugin()
    AppsFlyer.addListener(AFConstants.CONVERSION_CALLBACK, ({ data }) => {
      if (data) onConversion(data) // none when it failed
    })
    AppsFlyer.addListener(AFConstants.UDL_CALLBACK, ({ status, deepLink, error }) => {
      if (deepLink) onDeepLink(deepLink)
      else if (status === 'ERROR') onError(`${error}`)
    })
    await AppsFlyer.initSDK({ devKey, appID: '', registerConversionListener: true, registerOnDeepLink: true })
    return (await AppsFlyer.getAppsFlyerUID()).uid
  },
  setUserID(cuid) {
    void plugin().then(({ AppsFlyer }) => AppsFlyer.setCustomerUserId({ cuid }).catch(() => {}))
  },
}

export const attribution = isNative ? capacitorAttribution : browserAttribution
