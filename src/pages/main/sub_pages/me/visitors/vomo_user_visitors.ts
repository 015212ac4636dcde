import { formatString } from '#/extension/ex_date'
import type { UserVisitorModel } from '#/model/me/me_model'
import { UserApi } from '#/services/api/user_api'
import { FreshList } from '#/services/state_manager/fresh_state'
import type { Page } from '#/widgets/list_view/paging_controller'

export const dayOf = ({ visitTime }: UserVisitorModel): string => formatString(visitTime, 'yyyy-MM-dd')

/** Who has looked at the homepage of the signed-in user, the latest first. */
export class VomoUserVisitors extends FreshList<UserVisitorModel> {
  /** Who comes again on another day is listed again. */
  idOf(visitor: UserVisitorModel): string {
    return `${visitor.userBaseInfo.uid} ${dayOf(visitor)}`
  }

  protected async load(page: number): Promise<Page<UserVisitorModel>> {
    return (await UserApi.userVisitorsList(page)) ?? []
  }
}
export const vomoUserVisitorsProvider = VomoUserVisitors.provider('vomoUserVisitorsProvider')
