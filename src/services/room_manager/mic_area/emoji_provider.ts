import { type FaceListModel, FaceModel } from '#/model/room/face'
import { CommonApi } from '#/services/api/common_api'
import { myUserInfoProvider } from '#/services/state_manager/my_user_info'
import { AsyncStateObject } from '#/state/state_object'

/** The faces (animated emojis and small games) that a user can send in a room, in groups. */
export class FaceListDataPro extends AsyncStateObject<readonly FaceListModel[]> {
  build(): Promise<readonly FaceListModel[]> {
    return CommonApi.getFaceList()
  }

  /**
   * Returns true if the user's noble title is too low for a face. The title is compared here, since it may have changed
   * after the list was loaded.
   */
  isLocked({ aristocracyInfo: grade }: FaceModel): boolean {
    const own = myUserInfoProvider().value?.userBaseInfo.userLevel?.aristocracyLevel ?? 0
    return grade != null && own < grade.aristocracyLevel
  }

  /** Ids of faces for which `findNew` has already reloaded the list. */
  #unknown = new Set<number>()

  /**
   * Reloads the list to find the face of a message, since the server may have added it. Returns undefined if it isn't
   * there either, or if the list has been reloaded for this face before.
   */
  async findNew(message: string): Promise<FaceModel | undefined> {
    const { id } = FaceModel.fromJson(JSON.parse(message))
    if (this.#unknown.has(id)) return
    this.#unknown.add(id)
    this.invalidate()
    await this.future.catch(() => {})
    return this.find(message)
  }

  /**
   * Returns the face that a message names, from the loaded list. Only its id and the result of a game are read from the
   * message: the sender could have put any picture address into it.
   */
  find(message: string): FaceModel | undefined {
    const { id, ext } = FaceModel.fromJson(JSON.parse(message))
    return this.state.value
      ?.flatMap(({ expressionInfoDTOS }) => expressionInfoDTOS ?? [])
      .find((face) => face.id === id)
      ?.copyWith({ ext })
  }
}
export const faceListDataProProvider = FaceListDataPro.provider('faceListDataProProvider')
