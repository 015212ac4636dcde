import { list, opt, record, text } from '#/model/record'
import { BaseUserInfo } from './base_user_info'

/** A push: a user with a noble title has come online. */
export class VomoAristocracyOnlineData extends record('VomoAristocracyOnlineData', {
  userInfo: BaseUserInfo,
  aristocracyIcon: text,
  onlineAnimationUrlBg: opt(text),
  onlineAnimationUrlForward: opt(text),
  enMsg: text,
  arMsg: text,
  trMsg: opt(text),
  idMsg: opt(text),
  countryCodes: opt(list(text)),
}) {}

/** A push: a user has got a higher noble title. */
export class AristocracyUpgradeModel extends record('AristocracyUpgradeModel', {
  userInfo: BaseUserInfo,
  aristocracyIcon: text,
  enMsg: text,
  arMsg: text,
  upLevelAnimationUrlBg: text,
  upLevelAnimationUrlForward: text,
}) {}
