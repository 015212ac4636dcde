import { router } from '#/router/app_router'
import { VomoGameSquarePageRoute } from '#/router/routes'
import { ask } from '#/services/actions'
import { ConfigApi } from '#/services/api/config_api'
import { deviceDataProvider } from '#/services/state_manager/device_data'

const GAME_SQUARE = 7
const HOME = 16

/**
 * Returns whether the server offers the game square to this user. Always false while an app store reviews this version.
 */
export async function hasGameSquare(): Promise<boolean> {
  const places = await ConfigApi.getFunctionList2('')
  return !deviceDataProvider().state?.isVersionAuditing && places.some((place) => place.isAt(GAME_SQUARE, HOME))
}

export async function openGameSquare(): Promise<void> {
  if (await ask(hasGameSquare())) void router.push(VomoGameSquarePageRoute())
}
