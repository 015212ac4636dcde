import { anyJson } from '#/model/record'
import type { LuckyBagModel } from '#/model/room/lucky'
import { RoomApi } from '#/services/api/room_api'
import { AsyncRoomState } from '#/services/room_manager/room_state'
import type { Unsubscribe } from '#/state/notifier'
import { serverNow } from '#/utils/server_clock'
import { luckyBagConfigControllerProvider } from './lucky_bag_config_controller'
import { luckyBagOpenQueueProvider } from './lucky_bag_open_queue'

type Bags = readonly LuckyBagModel[]

/**
 * The lucky bags that are waiting in a room. At its `deadline`, by the server's clock, the user can open a bag, and it
 * leaves this list.
 */
export class LuckyBagList extends AsyncRoomState<Bags> {
  readonly #opened = new Set<string>()
  #stopWaiting: Unsubscribe | undefined

  build(): Promise<Bags> {
    this.onDispose(luckyBagConfigControllerProvider(this.roomId).listen())
    this.onDispose(luckyBagOpenQueueProvider(this.roomId).listen())
    this.onPush('RoomScreenLuckyBagSendEvent', anyJson, () => this.refresh())
    this.#scheduleNext()
    return this.whenSubscribed(() => this.#load())
  }

  refresh(): void {
    this.invalidate()
  }

  /** Loads the bags and adds the new ones. Known bags stay even if the response lacks them: none can be taken back. */
  async #load(): Promise<Bags> {
    const bags = await RoomApi.luckyBagList(this.roomId)
    const now = serverNow()
    const known = this.value ?? []
    const news = bags
      .filter(({ id }) => !this.#opened.has(id) && !known.some((bag) => bag.id === id))
      .map((bag) => bag.copyWith({ deadline: now + bag.remainingTime * 1000 }))
    const all = [...known, ...news]
    this.#scheduleNext(all)
    return all
  }

  /** Starts a timer for the next lucky bag that can be opened. */
  #scheduleNext(bags = this.value ?? []) {
    this.#stopWaiting?.()
    const next = Math.min(...bags.map(({ deadline }) => deadline))
    this.#stopWaiting = bags.length ? this.after(next - serverNow(), () => this.#openDue()) : undefined
  }

  #openDue() {
    const now = serverNow()
    const due = this.value?.filter(({ deadline }) => deadline <= now) ?? []
    if (due.length) this.setTemporarily(this.value!.filter((bag) => !due.includes(bag)))
    for (const bag of due) {
      this.#opened.add(bag.id)
      luckyBagOpenQueueProvider(this.roomId).enqueue(bag)
    }
    this.#scheduleNext()
  }
}
export const luckyBagListProvider = LuckyBagList.provider('luckyBagListProvider')
