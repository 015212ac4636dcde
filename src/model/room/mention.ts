import type { BaseUserInfo } from '#/model/me/base_user_info'
import { record, text } from '#/model/record'

/** Marks the start and the end of a mention in the text of a chat message. */
const MARK = '</user_nike>'

class Mention extends record('Mention', { userNike: text, userUid: text }) {}

/** Replaces the first "@nick" in a text by a mention of this user. */
export function withMention(typed: string, { nick, uid }: Pick<BaseUserInfo, 'nick' | 'uid'>): string {
  const mention = JSON.stringify(new Mention({ userNike: nick, userUid: `${uid}` })).replaceAll('<', '\\u003c')
  return typed.replace(`@${nick}`, () => MARK + mention + MARK)
}

/** Splits a text at its mention. Returns null if the text has no valid mention. */
export function splitMention(msg: string): { before: string; nick: string; uid: number; after: string } | null {
  const [before = '', mention = '', ...after] = msg.split(MARK)
  if (!after.length) return null
  try {
    const { userNike, userUid } = Mention.fromJson(JSON.parse(mention))
    return { before, nick: userNike, uid: Number.parseInt(userUid) || 0, after: after.join(MARK) }
  } catch {
    return null // a user has typed the markers by hand
  }
}
