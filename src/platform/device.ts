import { isNative } from './native'

/** The phone, as far as it tells about itself. */
export interface DeviceInfo {
  readonly manufacturer: string
  readonly model: string
  /** The version of Android. */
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

const askNative = (plugin: string, method: string): Promise<string> =>
  isNative
    ? window.Capacitor!.nativePromise(plugin, method).then(
        ({ value }) => value ?? '',
        () => '',
      )
    : Promise.resolve('')

/** What a browser tells about the phone it runs on, and nothing on a desk. */
function browserInfo(): DeviceInfo {
  const [, release = '', model = ''] = /Android ([\d.]+); ([^;)]+)/.exec(navigator.userAgent) ?? []
  return { manufacturer: navigator.vendor, model, release, sdkInt: 0 }
}

/** For this run, where a browser stores nothing. */
let unstoredId: string | undefined

function browserId(): string {
  try {
    const stored = localStorage.getItem('vomo.device_id')
    const id = stored && stored.length < 100 ? stored : crypto.randomUUID() // a longer one would pass no server
    localStorage.setItem('vomo.device_id', id)
    return id
  } catch {
    return (unstoredId ??= crypto.randomUUID())
  }
}

export const device = {
  /** Its language and country, like "en-US". A desk that has chosen none may say "C". */
  locale: (): string => (navigator.language.length > 1 ? navigator.language : 'en'),

  /** By its name, like "Asia/Riyadh". `Intl` takes long at its first use, so newer web views have another way. */
  timeZone: (): string => window.Temporal?.Now.timeZoneId() ?? Intl.DateTimeFormat().resolvedOptions().timeZone,

  async info(): Promise<DeviceInfo> {
    if (!isNative) return browserInfo()
    const { Device } = await import('@capacitor/device')
    const { manufacturer, model, osVersion, androidSDKVersion = 0 } = await Device.getInfo()
    return { manufacturer, model, release: osVersion, sdkInt: androidSDKVersion }
  },

  async packageInfo(): Promise<PackageInfo> {
    if (!isNative) return { appName: 'Vomo', packageName: 'com.vomo', version: '1.0.0', buildNumber: '1' }
    const { name, id, version, build } = await (await import('@capacitor/app')).App.getInfo()
    return { appName: name, packageName: id, version, buildNumber: build }
  },

  /** The same until the application's data is cleared. */
  async id(): Promise<string> {
    if (!isNative) return browserId()
    return (await (await import('@capacitor/device')).Device.getId()).identifier
  },

  /** Tells this phone from others; empty when the package can't take one. */
  fingerprint: () => askNative('QoltFingerprint', 'getFingerprint'),

  /** The country of the SIM card; empty without one. */
  async simCountryCode(): Promise<string> {
    const code = await askNative('QoltSimUtil', 'getCountryCodeWithSimInfo')
    return code === '--' || code === '65535' ? '' : code
  },
}
