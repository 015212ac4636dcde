import { formatString } from '#/extension/ex_date'
import type { UserVisitorModel } from '#/model/me/me_model'
import { UserApi } from '#/services/api/user_api'
import { FreshList } from '#/services/state_manager/fresh_state'
import type { Page } from '#/widgets/list_view/paging_controller'

export const dayOf = ({ visitTime }: UserVisitorModel): string => formatString(visitTime, 'yyyy-MM-dd')

/** Users who have visited the signed-in user's profile, the latest first. */
export class VomoUserVisitors extends FreshList<UserVisitorModel> {
  /**
   * Returns an id that contains the day, since a user who visits the profile on several days is listed once for each.
   */
  idOf(visitor: UserVisitorModel): string {
    return `${visitor.userBaseInfo.uid} ${dayOf(visitor)}`
  }

  protected async load(page: number): Promise<Page<UserVisitorModel>> {
    return (await UserApi.userVisitorsList(page)) ?? []
  }
}
export const vomoUserVisitorsProvider = VomoUserVisitors.provider('vomoUserVisitorsProvider')
