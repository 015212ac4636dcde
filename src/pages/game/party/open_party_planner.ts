import { router } from '#/router/app_router'
import { GamePartyCreatPageRoute } from '#/router/routes'
import { ask } from '#/services/actions'
import { HomeApi } from '#/services/api/home_api'

/** Has the user plan a party in his room, if he may. Whether he has done so. */
export async function openPartyPlanner(): Promise<boolean> {
  return !!(await ask(HomeApi.partyPreCheck())) && !!(await router.push<boolean>(GamePartyCreatPageRoute()))
}
