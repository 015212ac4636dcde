import type { DynamicListModel } from '#/model/dynamic/dynamic_list'
import { MomentPages } from '#/pages/main/sub_pages/dynamic/moment_news'
import { DynamicApi } from '#/services/api/dynamic_api'
import { StateObject } from '#/state/state_object'
import { SpUtil } from '#/utils/sp_util'
import type { Text } from '#/utils/translate'

/** The moments of a user. A status of 0 is any. */
export class VomoDynamicMeProvider extends MomentPages {
  constructor(
    readonly targetUid: number,
    readonly status: number,
  ) {
    super()
  }

  protected load(pageNum: number): Promise<DynamicListModel> {
    const { targetUid, status, pageSize } = this
    return DynamicApi.invitationGetList({ pageNum, pageSize, targetUid, status, startTime: '', endTime: '' })
  }
}
export const vomoDynamicMeProviderProvider = VomoDynamicMeProvider.provider('vomoDynamicMeProviderProvider')

/** By their status. */
export const filters = ['All', 'Public', "What's up"] as const satisfies readonly Text[]

const KEY = 'dynamic_filter'

/** Which of their own moments the user wants to see: an index into the filters. The phone remembers it. */
export class VomoDynamicMeFilterProvider extends StateObject<number> {
  build(): number {
    void this.keepAliveDuring(SpUtil.getString(KEY, '')).then((stored) => {
      const index = (filters as readonly string[]).indexOf(stored)
      if (index > 0) this.state = index
    })
    return 0
  }

  set(index: number): void {
    this.state = index
    void SpUtil.setString(KEY, filters[index]!)
  }
}
export const vomoDynamicMeFilterProviderProvider = VomoDynamicMeFilterProvider.provider(
  'vomoDynamicMeFilterProviderProvider',
)
