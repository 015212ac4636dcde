import { LanguageInfo } from '#/model/common/language_info'
import { bool, int, opt, record, text } from '#/model/record'

/** A noble has come into the room. */
export class AristocracyEnterRoomModel extends record('AristocracyEnterRoomModel', {
  iconUrl: text,
  textMap: LanguageInfo,
  backgroundUrl: text,
  uid: opt(int),
}) {}

/** Somebody has come into the room, maybe after somebody else. */
export class WelcomeContent extends record('WelcomeContent', {
  followFlag: bool,
  followNick: opt(text),
  /** Links that lead to the cards of the two. */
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
