import type { MePhotoModel } from '#/model/me/album'
import { UserApi } from '#/services/api/user_api'
import { AsyncStateObject } from '#/state/state_object'

/** Photo album of the signed-in user as it is stored on the server. */
export class MeEditController extends AsyncStateObject<MePhotoModel> {
  build(): Promise<MePhotoModel> {
    return UserApi.getUserPhotoList()
  }
}
export const meEditControllerProvider = MeEditController.provider('meEditControllerProvider')
