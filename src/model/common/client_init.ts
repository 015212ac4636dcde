import { bool, int, type Kind, list, mainList, opt, or, plainRecord, record, text } from '#/model/record'

/** The start-up reply alone refuses a fraction instead of cutting it. */
const wholeInt: Kind<number> = {
  read(json) {
    if (!Number.isInteger(json)) throw new TypeError('whole number wanted')
    return json as number
  },
}

/** The server's settings for this start. */
export class ClientInitRes extends plainRecord('ClientInitRes', {
  versionAuditingAndroid: opt(text),
  versionAuditingIos: opt(text),
  userAppLanguage: opt(text),
  /** While it is being reviewed, much of the application hides. */
  isVersionAuditing: or(bool, false),
  customerRoomId: opt(text),
  newBie: or(bool, false),
  sendGiftByOneself: or(bool, false),
  /** Smaller files are no music. */
  audioMinBytes: opt(wholeInt),
  /** User ids, separated by commas. */
  uids: opt(text),
}) {}

export class VersionModel extends record('VersionModel', {
  needUpdate: bool,
  /** 0 must be installed, 1 may be. */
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
  /** A BlurHash, shown until the picture has come. */
  pichash: opt(text),
  tagList: opt(list(text)),
  routeType: int,
}) {}

export class AppBannerResModel extends record('AppBannerResModel', {
  total: int,
  list: mainList(AppBannerModel),
}) {}

/** Who starts the application, and where. */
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
