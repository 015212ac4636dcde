import { type FaceListModel, FaceModel } from '../../model/room/face'
import { CommonApi } from '../../services/api/common_api'
import { AsyncStateObject } from '../../state/state_object'

/** The faces that a user can send in a room, in groups. */
export class FaceListDataPro extends AsyncStateObject<readonly FaceListModel[]> {
  build(): Promise<readonly FaceListModel[]> {
    return CommonApi.getFaceList()
  }

  /** The face of a message. Its sender only says which one: he could write any address in place of its pictures. */
  find(message: string): FaceModel | undefined {
    const { id } = FaceModel.fromJson(JSON.parse(message))
    return this.state.value
      ?.flatMap(({ expressionInfoDTOS }) => expressionInfoDTOS ?? [])
      .find((face) => face.id === id)
  }
}
export const faceListDataProProvider = FaceListDataPro.provider('faceListDataProProvider')
