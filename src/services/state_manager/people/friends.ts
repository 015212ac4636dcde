import type { BaseUserInfo } from '#/model/me/base_user_info'
import { UserApi } from '#/services/api/user_api'
import { AsyncStateObject } from '#/state/state_object'
import { lastFollowChange } from './follow'

/**
 * The first page of the signed-in user's friends. With `searchKey`, only friends whose name or user number contains it.
 */
export class MeFriendDataList extends AsyncStateObject<readonly BaseUserInfo[]> {
  constructor(readonly searchKey = '') {
    super()
  }

  async build(): Promise<readonly BaseUserInfo[]> {
    this.watch(lastFollowChange)
    return (await UserApi.userFriends(this.searchKey))?.list ?? []
  }
}
export const meFriendDataListProvider = MeFriendDataList.provider('meFriendDataListProvider')
