import { ClientInitReq } from '#/model/common/client_init'
import { type DeviceInfo, device } from '#/platform/device'
import { AsyncStateObject } from '#/state/state_object'
import { CryptUtil } from '#/utils/crypt_util'
import { translation } from '#/utils/translate'

const readPhone = () => Promise.all([device.info(), device.packageInfo(), device.id(), device.simCountryCode()])

/** Android's version as the server expects it: seven values, of which a web view knows only two. */
const buildText = ({ release, sdkInt }: DeviceInfo) => `null|null|null|null|${release}|${sdkInt}|null`

/** Data about the phone for the server. If reading it fails, it is read again on the next use. */
abstract class PhoneInfo<T> extends AsyncStateObject<T> {
  protected override fail(error: unknown): void {
    super.fail(error)
    this.invalidate()
  }
}

/** Data about the phone for the start-up request. */
export class AppDevice extends PhoneInfo<ClientInitReq> {
  async build(): Promise<ClientInitReq> {
    const [{ manufacturer, model, release, sdkInt }, { version, packageName }, deviceId] = await readPhone()
    const { language, region } = new Intl.Locale(device.locale())
    return new ClientInitReq({
      deviceId,
      model,
      os: 'android',
      osVersion: `android ${release},${sdkInt}`,
      app: 'vomo',
      appVersion: version,
      appVersionCode: `${sdkInt}`,
      channel: 'googleplay',
      deviceBrand: manufacturer,
      systemLanguage: language,
      appLanguage: translation.state.language,
      isp: '',
      countryCode: region ?? null,
      isPhysicalDevice: false,
      bundleId: packageName,
    })
  }
}
export const appDeviceProvider = AppDevice.provider('appDeviceProvider', { ofPhone: true })

/** Data about the phone that is added to sign-ins and a few other requests. */
export class PublicParam extends PhoneInfo<Readonly<Record<string, string>>> {
  async build(): Promise<Readonly<Record<string, string>>> {
    const [info, { appName, version, buildNumber }, deviceId, countryCode] = await readPhone()
    return {
      deviceId,
      app: appName,
      appVersion: version,
      appVersionCode: buildNumber,
      channel: 'DEV',
      systemLanguage: device.locale(),
      appLanguage: translation.state.language,
      isp: '',
      countryCode,
      model: info.model,
      os: 'android',
      osVersion: buildText(info),
      deviceBrand: '',
    }
  }
}
export const publicParamProvider = PublicParam.provider('publicParamProvider', { ofPhone: true })

/** Encrypted data about the phone, for the header `x-auth-token` of every request. It is renewed every five minutes. */
export class XToken extends PhoneInfo<string> {
  async build(): Promise<string> {
    this.after(300_000, () => this.invalidate())
    const [info, { version, buildNumber }, deviceID, simCountryCode] = await readPhone()
    return CryptUtil.encryptJson({
      simCountryCode,
      systemLanguage: device.locale(),
      fingerprint: await device.fingerprint(),
      deviceID,
      timezone: device.timeZone(),
      os: `android ${buildText(info)}`,
      appVersionCode: `${version}+${buildNumber}`,
    })
  }
}
export const xTokenProvider = XToken.provider('xTokenProvider', { ofPhone: true })
