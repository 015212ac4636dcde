import { router } from '#/router/app_router'
import { GamePartyCreatPageRoute } from '#/router/routes'
import { ask } from '#/services/actions'
import { HomeApi } from '#/services/api/home_api'

/** Opens the form to plan a party, if the server allows it. Returns true if the user has planned one. */
export async function openPartyPlanner(): Promise<boolean> {
  return !!(await ask(HomeApi.partyPreCheck())) && !!(await router.push<boolean>(GamePartyCreatPageRoute()))
}
