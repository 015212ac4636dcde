import type { BaseUserInfo } from '../../../../../model/me/base_user_info'
import { account } from '../../../../../services/api/user/account'
import { StateObject } from '../../../../../state/state_object'

export interface VomoDynamicPublicData {
  /** Who may see the moment: 1 everybody, 0 nobody else. */
  readonly status: number
  /** Whom it is addressed to, in the order in which they were chosen. */
  readonly friends: readonly BaseUserInfo[]
}

/** What the user has chosen for the moment that they are about to post. */
export class DynamicPublicController extends StateObject<VomoDynamicPublicData> {
  build(): VomoDynamicPublicData {
    return { status: 1, friends: [] }
  }

  switchStatus(): void {
    this.state = { ...this.state, status: this.state.status === 1 ? 0 : 1 }
  }

  /** Addresses the moment to a user, once. */
  async addFriend(uid: number): Promise<void> {
    const { userBaseInfo: friend } = await this.hold(account.getUser(uid))
    if (!this.state.friends.some((other) => other.uid === uid))
      this.state = { ...this.state, friends: [...this.state.friends, friend] }
  }
}
export const dynamicPublicControllerProvider = DynamicPublicController.provider('dynamicPublicControllerProvider')
