import { formatString } from '#/extension/ex_date'
import { bool, int, opt, or, record, text } from '#/model/record'
import { readJson } from '#/utils/read_json'
import { leftToRight, tr } from '#/utils/translate'

/** Why and how long somebody is banned, as far as the server says. */
export class UserShutDownModel extends record('UserShutDownModel', {
  isBlack: or(bool, true),
  blackSTime: opt(int),
  blackETime: opt(int),
  /** 1 the user, 2 the device, 3 the address. */
  blackType: or(int, 1),
  blackRemark: or(text, ''),
  uid: opt(int),
}) {
  /** Reads the text of a refusal. One that isn't a record is the reason itself: nobody is shut out without a word. */
  static of(notice: string): UserShutDownModel {
    try {
      return UserShutDownModel.fromJson(notice.startsWith('{') ? readJson(notice) : { blackRemark: notice })
    } catch {
      return UserShutDownModel.fromJson({})
    }
  }

  /** How long, and why. */
  get lines(): readonly string[] {
    const { blackSTime, blackETime, blackRemark } = this
    const lines: string[] = []
    if (blackSTime !== null && blackETime !== null)
      lines.push(tr('Ban time: {}', leftToRight(`${formatString(blackSTime)} - ${formatString(blackETime)}`)))
    if (blackRemark) lines.push(tr('Ban reason: {}', blackRemark))
    return lines
  }
}
