import type { UserPurseListItemModel } from '#/model/me/purse'
import { UserApi } from '#/services/api/user_api'
import { AsyncStateObject, StateObject } from '#/state/state_object'
import { MINUTE, readTime } from '#/utils/time'

/** Maximum number of pages of the bill to search. */
const PAGES = 5

/** Maps the message id of each card to its line in the bill, so that no line confirms two cards. */
class TransferLines extends StateObject<Map<string, string>> {
  build() {
    return new Map()
  }
}
const transferLinesProvider = TransferLines.provider('transferLinesProvider', { keepAlive: true })

/**
 * Searches the user's own bill for the transfer that a card announces. Null if it isn't there, undefined if it may be
 * on an older page. The card itself proves nothing, because any user can send one with any content. Only its sending
 * time is reliable.
 */
export class ReceivedTransfer extends AsyncStateObject<UserPurseListItemModel | null | undefined> {
  constructor(
    readonly msgID: string,
    readonly sender: string,
    readonly currency: number,
    readonly amount: number,
    readonly sentAt: number,
  ) {
    super()
  }

  async build(): Promise<UserPurseListItemModel | null | undefined> {
    const lines = transferLinesProvider().state
    const ageOf = ({ createTime }: UserPurseListItemModel) => this.sentAt - readTime(createTime)
    let seen = 0
    for (let page = 1; page <= PAGES; page++) {
      const { list, total } = await UserApi.getUserRevenueBill(this.currency, page)
      const known = lines.get(this.msgID)
      const taken = new Set(lines.values())
      const found = list.find((line) =>
        known
          ? line.id === known
          : !taken.has(line.id) &&
            line.amount === this.amount &&
            `${line.targetUid || this.sender}` === this.sender &&
            Math.abs(ageOf(line)) < 2 * MINUTE,
      )
      if (found) lines.set(this.msgID, found.id)
      if (found) return found
      const oldest = list.at(-1)
      seen += list.length
      if (!oldest || seen >= total || ageOf(oldest) > 2 * MINUTE) return null
    }
    return undefined // the transfer may be on an older page
  }
}
export const receivedTransferProvider = ReceivedTransfer.provider('receivedTransferProvider')
