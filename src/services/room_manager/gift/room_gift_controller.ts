import { VomoResLoader } from '#/services/cache_manager/vomo_res_loader'
import { isMe } from '#/services/state_manager/authentication_state'
import { RoomQueue } from './base_queue'
import { giftBigEffectEnabledControllerProvider } from './effect_switches'
import { isWatchingProvider } from './is_giving'

/** Shows the files of gifts. Each waits its turn only when it is there, so that none keeps others waiting by its size. */
abstract class GiftFileQueue extends RoomQueue<string> {
  readonly #known = new Set<string>()

  /** The user is whom the gift comes from. */
  async addQueue(url: string, uid: number): Promise<void> {
    const isSelf = isMe(uid)
    const end = isSelf ? isWatchingProvider().begin() : undefined
    if (!this.#known.has(url) && (await VomoResLoader.load(url))?.size) this.#known.add(url)
    if (this.#known.has(url) && !this.isDisposed) this.addTask(url, { isSelf })
    end?.()
  }
}

/** The films of gifts, over the whole screen. */
export class RoomGiftController extends GiftFileQueue {
  protected override get isOn() {
    return giftBigEffectEnabledControllerProvider().isOn
  }
}
export const roomGiftControllerProvider = RoomGiftController.provider('roomGiftControllerProvider')

/** The pictures of gifts to everybody, which fly over the room. */
export class AllRoomGiftController extends GiftFileQueue {}
export const allRoomGiftControllerProvider = AllRoomGiftController.provider('allRoomGiftControllerProvider')
