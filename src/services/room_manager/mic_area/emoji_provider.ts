import { type FaceListModel, FaceModel } from '#/model/room/face'
import { CommonApi } from '#/services/api/common_api'
import { myUserInfoProvider } from '#/services/state_manager/my_user_info'
import { AsyncStateObject } from '#/state/state_object'

/** The faces that a user can send in a room, in groups. */
export class FaceListDataPro extends AsyncStateObject<readonly FaceListModel[]> {
  build(): Promise<readonly FaceListModel[]> {
    return CommonApi.getFaceList()
  }

  /** Whether the user lacks the title for it, which he may have bought since the list has come. */
  isLocked({ aristocracyInfo: grade }: FaceModel): boolean {
    const own = myUserInfoProvider().value?.userBaseInfo.userLevel?.aristocracyLevel ?? 0
    return grade != null && own < grade.aristocracyLevel
  }

  /** Those that the server doesn't name. */
  #unknown = new Set<number>()

  /** The face of a message that the list lacks: the server may have got it since. It is asked once for each. */
  async findNew(message: string): Promise<FaceModel | undefined> {
    const { id } = FaceModel.fromJson(JSON.parse(message))
    if (this.#unknown.has(id)) return
    this.#unknown.add(id)
    this.invalidate()
    await this.future.catch(() => {})
    return this.find(message)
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
