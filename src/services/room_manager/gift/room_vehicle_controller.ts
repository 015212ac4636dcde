import { BaseUserInfo } from '#/model/me/base_user_info'
import { record, text } from '#/model/record'
import { CommonApi } from '#/services/api/common_api'
import { VomoResLoader } from '#/services/cache_manager/vomo_res_loader'
import { longLinkGlobalHandlerProvider } from '#/services/long_link/handlers/long_link_global_handler'
import { lifecycleStateProvider } from '#/services/state_manager/phone/lifecycle_state'
import { RoomQueue, type TaskItem } from './base_queue'
import { carEffectEnabledControllerProvider } from './effect_switches'

class Arrival extends record('Arrival', { roomId: text, userBaseInfo: BaseUserInfo }) {}

/** Shows animations for users who enter the room: their vehicle, their personal banner, or both at the same time. */
export class RoomVehicleController extends RoomQueue<BaseUserInfo> {
  #halfDone = ''

  override build() {
    const global = longLinkGlobalHandlerProvider()
    const listener = ({ roomId, userBaseInfo }: Arrival) => {
      if (roomId === this.roomId) void this.displayVehicle(userBaseInfo)
    }
    this.onDispose(global.addSubscriber('RoomUserPropInfoEvent', Arrival, listener))
    void global.subscribed(5000).then(() => {
      if (!this.isDisposed) void CommonApi.inRoomSendPropInfo(this.roomId)
    })
    return super.build()
  }

  protected override isWanted() {
    return carEffectEnabledControllerProvider().isOn
  }

  async displayVehicle(user: BaseUserInfo): Promise<void> {
    const vehicle = user.vehicle?.animationUrl
    if (lifecycleStateProvider().isInBackground || !this.isWanted()) return
    if (!vehicle && !user.specialEffects?.animationUrl) return
    if (vehicle) await VomoResLoader.load(vehicle)
    if (!this.isDisposed) this.addTask(user)
  }

  /**
   * Called when the animation of a user's vehicle or banner has ended. If they have both, the next user waits for both.
   */
  finish({ key, data: { vehicle, specialEffects } }: TaskItem<BaseUserInfo>): void {
    const isHalf = vehicle?.animationUrl && specialEffects?.animationUrl && this.#halfDone !== key
    if (isHalf) this.#halfDone = key
    else this.removeTask({ key })
  }
}
export const roomVehicleControllerProvider = RoomVehicleController.provider('roomVehicleControllerProvider')
