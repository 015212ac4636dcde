import { isNative } from './native'

/** The parameters of a link that led to the install or opened the application. */
export type AttributionLink = Readonly<Record<string, unknown>>
export interface AttributionListener {
  /** Called when the service knows which link has led to the install. Later starts may call it again. */
  onConversion(link: AttributionLink): void
  /** Called when a link of a campaign has opened the application. */
  onDeepLink(link: AttributionLink): void
  onError(message: string): void
}

/** The service that finds out which advertising campaign has led to an install. */
export interface Attribution {
  /** Starts the service, and returns its id for this install. The id is empty in browsers. */
  start(devKey: string, listener: AttributionListener): Promise<string>
  setUserID(uid: string): void
}

/** Does nothing: in a browser, the application isn't installed. */
const browserAttribution: Attribution = {
  start: async () => '',
  setUserID() {},
}

const plugin = () => import('appsflyer-capacitor-plugin')
const capacitorAttribution: Attribution = {
  async start(devKey, { onConversion, onDeepLink, onError }) {
    const { AFConstants, AppsFlyer } = await plugin()
    AppsFlyer.addListener(AFConstants.CONVERSION_CALLBACK, ({ data }) => {
      if (data) onConversion(data) // missing after a failure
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
