import { LanguageInfo } from '#/model/common/language_info'
import { BaseUserInfo } from '#/model/me/base_user_info'
import { int, opt, real, record, text } from '#/model/record'

/** A room that the user has visited. */
export class RelatedData extends record('RelatedData', {
  roomId: opt(text),
  roomNo: opt(int),
  cover: opt(text),
  title: opt(text),
  online: opt(int),
  score: opt(real),
  country: opt(text),
  uid: opt(int),
  type: int,
  typeName: text,
  inMicNum: opt(int),
  typeNameVO: opt(LanguageInfo),
  userBaseInfo: opt(BaseUserInfo),
}) {}
