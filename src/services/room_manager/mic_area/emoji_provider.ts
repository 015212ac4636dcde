import { type FaceListModel, FaceModel } from '#/model/room/face'
import { CommonApi } from '#/services/api/common_api'
import { AsyncStateObject } from '#/state/state_object'

/** The faces that a user can send in a room, in groups. */
export class FaceListDataPro extends AsyncStateObject<readonly FaceListModel[]> {
  build(): Promise<readonly FaceListModel[]> {
    return CommonApi.getFaceList()
  }

  /** The face of a message, which only says which one and how a game ended: it could have any address for its pictures. */
  find(message: string): FaceModel | undefined {
    const { id, ext } = FaceModel.fromJson(JSON.parse(message))
    return this.state.value
      ?.flatMap(({ expressionInfoDTOS }) => expressionInfoDTOS ?? [])
      .find((face) => face.id === id)
      ?.copyWith({ ext })
  }
}
export const faceListDataProProvider = FaceListDataPro.provider('faceListDataProProvider')
