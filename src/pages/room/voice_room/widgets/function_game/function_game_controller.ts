import type { FunctionResourceModel } from '../../../../../model/room/function_resource'
import { ConfigApi } from '../../../../../services/api/config_api'
import { roomManagerProvider } from '../../../../../services/room_manager/room_manager'
import { AsyncStateObject } from '../../../../../state/state_object'
import type { VomoGameMicAreaModelType } from '../mic_area/room_mic_area_state_controller'

/** At which places the server offers which games and functions, in the user's room or outside of rooms. */
export class FunctionGameController extends AsyncStateObject<readonly FunctionResourceModel[] | null> {
  build() {
    const rooms = roomManagerProvider()
    this.watch(rooms)
    return ConfigApi.getFunctionList2(rooms.currentRoomID)
  }

  isContain(game: VomoGameMicAreaModelType, position: number): boolean {
    const entries = this.value?.filter(({ type }) => type === game) ?? []
    return entries.some(({ list }) => list?.some((place) => place.position === position))
  }
}
export const functionGameControllerProvider = FunctionGameController.provider('functionGameControllerProvider')
