import type { FaceListModel } from '../../model/room/face'
import { CommonApi } from '../../services/api/common_api'
import { AsyncStateObject } from '../../state/state_object'

/** The faces that a user can send in a room, in groups. */
export class FaceListDataPro extends AsyncStateObject<readonly FaceListModel[]> {
  build(): Promise<readonly FaceListModel[]> {
    return CommonApi.getFaceList()
  }
}
export const faceListDataProProvider = FaceListDataPro.provider('faceListDataProProvider')
