import type { SearchRoomResult } from '#/model/home/home_list_model'
import type { BaseUserInfo } from '#/model/me/base_user_info'
import { HomeApi } from '#/services/api/home_api'
import { AsyncStateObject } from '#/state/state_object'

/**
 * Search results for a keyword. Each keyword has its own object, so that a late response never appears under another
 * keyword.
 */
abstract class SearchHits<T> extends AsyncStateObject<readonly T[]> {
  constructor(readonly keyword: string) {
    super()
  }
}

export class RoomHits extends SearchHits<SearchRoomResult> {
  async build(): Promise<readonly SearchRoomResult[]> {
    return (await HomeApi.searchRoom(this.keyword))?.list ?? []
  }
}
export const roomHitsProvider = RoomHits.provider('roomHitsProvider')

export class UserHits extends SearchHits<BaseUserInfo> {
  async build(): Promise<readonly BaseUserInfo[]> {
    return (await HomeApi.searchUser(this.keyword))?.list ?? []
  }
}
export const userHitsProvider = UserHits.provider('userHitsProvider')
