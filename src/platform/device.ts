import { version as release } from '../../package.json'
import { isNative } from './native'

/** Details of the phone. Unknown ones are empty or 0. */
export interface DeviceInfo {
  readonly manufacturer: string
  readonly model: string
  /** Version of Android, like "14". */
  readonly release: string
  readonly sdkInt: number
}
declare global {
  interface Window {
    Temporal?: { Now: { timeZoneId(): string } }
  }
}
export interface PackageInfo {
  readonly appName: string
  readonly packageName: string
  readonly version: string
  readonly buildNumber: string
}

const callPlugin = (plugin: string, method: string): Promise<string> =>
  isNative
    ? window.Capacitor!.nativePromise(plugin, method).then(
        ({ value }) => value ?? '',
        () => '',
      )
    : Promise.resolve('')

/**
 * Reads the model and version of an Android phone from the user agent. On other devices, only the browser's vendor is
 * known.
 */
function browserInfo(): DeviceInfo {
  const [, release = '', model = ''] = /Android ([\d.]+); ([^;)]+)/.exec(navigator.userAgent) ?? []
  return { manufacturer: navigator.vendor, model, release, sdkInt: 0 }
}

/** The device id if the browser can't store one. It changes when the page is reloaded. */
let unstoredId: string | undefined

function browserId(): string {
  try {
    const stored = localStorage.getItem('vomo.device_id')
    const id = stored && stored.length < 100 ? stored : crypto.randomUUID() // servers refuse longer headers
    localStorage.setItem('vomo.device_id', id)
    return id
  } catch {
    return (unstoredId ??= crypto.randomUUID())
  }
}

export const device = {
  /** The language and country, like "en-US". A computer without a locale may report "C", which counts as "en". */
  locale: (): string => (navigator.language.length > 1 ? navigator.language : 'en'),

  /** The time zone, like "Asia/Riyadh". The first use of `Intl` is slow, so newer web views use `Temporal`. */
  timeZone: (): string => window.Temporal?.Now.timeZoneId() ?? Intl.DateTimeFormat().resolvedOptions().timeZone,

  async info(): Promise<DeviceInfo> {
    if (!isNative) return browserInfo()
    const { Device } = await import('@capacitor/device')
    const { manufacturer, model, osVersion, androidSDKVersion = 0 } = await Device.getInfo()
    return { manufacturer, model, release: osVersion, sdkInt: androidSDKVersion }
  },

  async packageInfo(): Promise<PackageInfo> {
    if (!isNative) return { appName: 'Vomo', packageName: 'com.vomo', version: release, buildNumber: '1' }
    const { name, id, version, build } = await (await import('@capacitor/app')).App.getInfo()
    return { appName: name, packageName: id, version, buildNumber: build }
  },

  /**
   * An id of this device. In a browser, it changes when the site's data is deleted. On a phone, it even survives a
   * reinstallation.
   */
  async id(): Promise<string> {
    if (!isNative) return browserId()
    return (await (await import('@capacitor/device')).Device.getId()).identifier
  },

  /**
   * An id of the phone, computed from its Android id and its model. It survives a reinstallation. Empty in browsers.
   */
  fingerprint: () => callPlugin('QoltFingerprint', 'getFingerprint'),

  /** Country code of the SIM card, like "SA". Empty without a SIM card, and in browsers. */
  async simCountryCode(): Promise<string> {
    const code = await callPlugin('QoltSimUtil', 'getCountryCodeWithSimInfo')
    return code === '--' || code === '65535' ? '' : code
  },
}
