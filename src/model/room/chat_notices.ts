import { LanguageInfo } from '#/model/common/language_info'
import { bool, int, opt, record, text } from '#/model/record'

/** A chat message: a user with a noble title has entered the room. */
export class AristocracyEnterRoomModel extends record('AristocracyEnterRoomModel', {
  iconUrl: text,
  textMap: LanguageInfo,
  backgroundUrl: text,
  uid: opt(int),
}) {}

/** A chat message: a user has entered the room. If `followFlag` is true, they followed another user who is there. */
export class WelcomeContent extends record('WelcomeContent', {
  followFlag: bool,
  followNick: opt(text),
  /** Links that open the profile cards of the two users. */
  followHomeUrl: opt(text),
  homeUrl: opt(text),
  enFollowedDesc: opt(text),
  arFollowedDesc: opt(text),
  trFollowedDesc: opt(text),
  idFollowedDesc: opt(text),
  enEnterRoomDesc: opt(text),
  arEnterRoomDesc: opt(text),
  trEnterRoomDesc: opt(text),
  idEnterRoomDesc: opt(text),
}) {}
