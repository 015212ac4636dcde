import { router } from '#/router/app_router'
import { VomoGameSquarePageRoute } from '#/router/routes'
import { ask } from '#/services/actions'
import { ConfigApi } from '#/services/api/config_api'
import { deviceDataProvider } from '#/services/state_manager/device_data'

const GAME_SQUARE = 7
const HOME = 16

/** Returns whether the game square is available to this user. */
export async function hasGameSquare(): Promise<boolean> {
  const places = await ConfigApi.getFunctionList2('')
  return !deviceDataProvider().state?.isVersionAuditing && places.some((place) => place.isAt(GAME_SQUARE, HOME))
}

export async function openGameSquare(): Promise<void> {
  if (await ask(hasGameSquare())) void router.push(VomoGameSquarePageRoute())
}
