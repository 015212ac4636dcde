import { bool, int, type Kind, list, mainList, opt, or, plainRecord, record, text } from '#/model/record'

/** An integer that rejects fractions. (`int` cuts them off.) */
const wholeInt: Kind<number> = {
  read(json) {
    if (!Number.isInteger(json)) throw new TypeError('expected integer')
    return json as number
  },
}

/** Settings from the server, loaded at each start of the application. */
export class ClientInitRes extends plainRecord('ClientInitRes', {
  versionAuditingAndroid: opt(text),
  versionAuditingIos: opt(text),
  userAppLanguage: opt(text),
  /** True while an app store reviews this version. Many features are hidden then. */
  isVersionAuditing: or(bool, false),
  customerRoomId: opt(text),
  newBie: or(bool, false),
  sendGiftByOneself: or(bool, false),
  /** The smallest size of a file that counts as music. In kB, in spite of its name. */
  audioMinBytes: opt(wholeInt),
  /** User IDs, separated by commas. */
  uids: opt(text),
}) {}

export class VersionModel extends record('VersionModel', {
  needUpdate: bool,
  /** 0: the user must install the update. 1: they may skip it. */
  updateType: opt(int),
  title: opt(text),
  explain: opt(text),
  skipUrl: opt(text),
}) {}

export class AppBannerModel extends record('AppBannerModel', {
  id: int,
  name: opt(text),
  pic: opt(text),
  routeUrl: opt(text),
  startTime: opt(int),
  endTime: opt(int),
  seqNo: opt(int),
  smallIcon: opt(text),
  /** The BlurHash of the picture, which is shown while it loads. */
  pichash: opt(text),
  tagList: opt(list(text)),
  routeType: int,
}) {}

export class AppBannerResModel extends record('AppBannerResModel', {
  total: int,
  list: mainList(AppBannerModel),
}) {}

/** Information about the device and the installed version, sent at the start. */
export class ClientInitReq extends record('ClientInitReq', {
  deviceId: text,
  model: text,
  os: text,
  osVersion: text,
  app: text,
  appVersion: text,
  appVersionCode: text,
  channel: text,
  deviceBrand: text,
  systemLanguage: text,
  appLanguage: text,
  isp: text,
  countryCode: opt(text),
  isPhysicalDevice: bool,
  bundleId: text,
}) {}
