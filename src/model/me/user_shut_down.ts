import { formatString } from '#/extension/ex_date'
import { bool, int, opt, or, record, text } from '#/model/record'
import { readJson } from '#/utils/read_json'
import { leftToRight, tr } from '#/utils/translate'

/** Information about the ban of a user. */
export class UserShutDownModel extends record('UserShutDownModel', {
  isBlack: or(bool, true),
  blackSTime: opt(int),
  blackETime: opt(int),
  /** Target of the ban. 1: the user, 2: the device, 3: the IP address. */
  blackType: or(int, 1),
  blackRemark: or(text, ''),
  uid: opt(int),
}) {
  /**
   * Reads the message of a response that rejects a banned user. It is either JSON or only the reason as text. The user
   * sees the reason in both cases.
   */
  static of(notice: string): UserShutDownModel {
    try {
      return UserShutDownModel.fromJson(notice.startsWith('{') ? readJson(notice) : { blackRemark: notice })
    } catch {
      return UserShutDownModel.fromJson({})
    }
  }

  /** Texts for the user: the period and the reason of the ban. */
  get lines(): readonly string[] {
    const { blackSTime, blackETime, blackRemark } = this
    const lines: string[] = []
    if (blackSTime !== null && blackETime !== null)
      lines.push(tr('Ban time: {}', leftToRight(`${formatString(blackSTime)} - ${formatString(blackETime)}`)))
    if (blackRemark) lines.push(tr('Ban reason: {}', blackRemark))
    return lines
  }
}
