import type { BaseUserInfo } from '#/model/me/base_user_info'
import { record, text } from '#/model/record'

/** Stands on both sides of a mention in the text of a room's chat. */
const MARK = '</user_nike>'

class Mention extends record('Mention', { userNike: text, userUid: text }) {}

/** Makes a mention of the first "@nick" in a text. */
export function withMention(typed: string, { nick, uid }: Pick<BaseUserInfo, 'nick' | 'uid'>): string {
  const mention = JSON.stringify(new Mention({ userNike: nick, userUid: `${uid}` })).replaceAll('<', '\\u003c')
  return typed.replace(`@${nick}`, () => MARK + mention + MARK)
}

/** The pieces of a text that mentions somebody, or null for any other text. */
export function splitMention(msg: string): { before: string; nick: string; uid: number; after: string } | null {
  const [before = '', mention = '', ...after] = msg.split(MARK)
  if (!after.length) return null
  try {
    const { userNike, userUid } = Mention.fromJson(JSON.parse(mention))
    return { before, nick: userNike, uid: Number.parseInt(userUid) || 0, after: after.join(MARK) }
  } catch {
    return null // somebody typed the marks
  }
}
