import type { FunctionResourceModel } from '../../../model/room/function_resource'
import { ConfigApi } from '../../api/config_api'
import { AsyncRoomState } from '../room_state'

/** At which places the server offers which games and functions, in a room or, without an id, outside of rooms. */
export class FunctionGameController extends AsyncRoomState<readonly FunctionResourceModel[] | null> {
  build() {
    return ConfigApi.getFunctionList2(this.roomId)
  }

  /** Whether the game may take the place of the room's seats. */
  async hasLobby(game: number): Promise<boolean> {
    await this.future
    return this.isContain(game, 2)
  }

  isContain(game: number, position: number): boolean {
    const entries = this.value?.filter(({ type }) => type === game) ?? []
    return entries.some(({ list }) => list?.some((place) => place.position === position))
  }
}
export const functionGameControllerProvider = FunctionGameController.provider('functionGameControllerProvider')
