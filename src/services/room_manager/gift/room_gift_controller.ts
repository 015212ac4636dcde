import type { BaseUserInfo } from '#/model/me/base_user_info'
import { IGNITER, type RocketGameModel } from '#/model/room/rocket_game'
import { isEffectPlayingProvider } from '#/overlay/is_effect_playing'
import { VomoResLoader } from '#/services/cache_manager/vomo_res_loader'
import { isMe } from '#/services/state_manager/authentication_state'
import { wait } from '#/utils/wait'
import { RoomQueue } from './base_queue'
import { giftBigEffectEnabledControllerProvider } from './effect_switches'

export class GiftFile {
  constructor(
    readonly url: string,
    /** User id of the sender. */
    readonly uid: number,
  ) {}
}

/**
 * Plays the pictures or animations of gifts. A gift joins the queue after its file has been loaded, so that a large
 * file doesn't delay the other gifts. If the file can't be loaded, the gift is skipped.
 */
abstract class GiftFileQueue<Other = never> extends RoomQueue<GiftFile | Other> {
  readonly #known = new Set<string>()
  /**
   * For each sender's user id: a promise that settles when the file of their latest gift has been queued or has failed
   * to load.
   */
  protected readonly arrivals = new Map<number | null | undefined, Promise<void>>()

  addQueue(url: string, uid: number): Promise<void> {
    const arrival = this.#load(new GiftFile(url, uid))
    this.arrivals.set(uid, arrival)
    return arrival
  }

  async #load(file: GiftFile) {
    const { url, uid } = file
    const isSelf = isMe(uid)
    const end = isSelf ? isEffectPlayingProvider().begin() : undefined
    if (!this.#known.has(url) && (await VomoResLoader.load(url))?.size) this.#known.add(url)
    if (this.#known.has(url) && !this.isDisposed) this.addTask(file, { isSelf })
    end?.()
  }
}

/** Longest time that the animation of a rocket waits for the file of the gift that has launched it, in milliseconds. */
const MAX_WAIT = 5000

/** Animations that fill the screen: for gifts, rockets, and users who have won a PK (a contest for gifts). */
export class RoomGiftController extends GiftFileQueue<RocketGameModel | BaseUserInfo> {
  protected override isWanted(film: object) {
    return !(film instanceof GiftFile) || giftBigEffectEnabledControllerProvider().isOn
  }

  /** Plays the animation of a rocket right after the gift that has launched it, before all others that wait. */
  async launch(rocket: RocketGameModel): Promise<void> {
    const igniter = rocket.winner(IGNITER)?.uid
    await Promise.race([this.arrivals.get(igniter), wait(MAX_WAIT)])
    if (!this.isDisposed) this.addNext(rocket, (film) => film instanceof GiftFile && film.uid === igniter)
  }
}
export const roomGiftControllerProvider = RoomGiftController.provider('roomGiftControllerProvider')

/**
 * Pictures of gifts that are sent to the whole room or to all seats. They play one after the other in a large
 * animation.
 */
export class AllRoomGiftController extends GiftFileQueue {}
export const allRoomGiftControllerProvider = AllRoomGiftController.provider('allRoomGiftControllerProvider')
