import type { DynamicListModel } from '#/model/dynamic/dynamic_list'
import { MomentPages } from '#/pages/main/sub_pages/dynamic/moments'
import { DynamicApi } from '#/services/api/dynamic_api'
import { StateObject } from '#/state/state_object'
import { SpUtil } from '#/utils/sp_util'
import type { Text } from '#/utils/translate'

/** A user's posts, page by page. `status` is an index into `filters`: 0 stands for all posts. */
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

/** Filters for the list of the user's own posts. The request contains the index of the chosen one as `status`. */
export const filters = ['All', 'Public', "What's up"] as const satisfies readonly Text[]

const KEY = 'dynamic_filter'

/**
 * Filter that the user has chosen for the list of their own posts, as an index into `filters`. It is stored on the
 * phone.
 */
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
