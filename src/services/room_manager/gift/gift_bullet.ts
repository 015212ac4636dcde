import { RoomState } from '#/services/room_manager/room_state'
import { VomoFpsMonitor } from '#/utils/phone/vomo_fps_monitor'

/**
 * A gift that flies to its receivers: its picture appears in the middle of the room, and small copies of the picture
 * fly from there to their seats.
 */
export interface BulletInfo {
  readonly icon: string
  readonly uids: readonly number[]
  readonly isSelf: boolean
  /** Called each time a copy of the picture has reached the seat of a receiver. */
  readonly onArrival: (uid: number) => void
  /** Number of copies of the picture that are flying now. */
  flying: number
}

/**
 * Limits for flying gifts. If a gift is sent 5 times, it flies in 5 waves: in each, one copy of its picture flies to
 * every receiver. The lower the frame rate, the fewer waves of each gift are kept.
 */
export const GameBulletInfo = {
  smoothFps: 24,
  /**
   * If at least this many pictures are waiting to fly, each gift has at most `smoothWaves` waves, even at a high frame
   * rate.
   */
  mostCopies: 400,
  smoothWaves: 8,
  slowFps: 16,
  slowWaves: 5,
  slowestFps: 8,
  slowestWaves: 3,
  mostWaves: 100,
}
const MOST_PICTURES = 5

/** The gifts that are about to fly to the seats of a room. The view takes one after the other with `next`. */
export class GiftBullet extends RoomState<void> {
  #pictures: BulletInfo[] = []
  /** Waves that are waiting to fly (see `GameBulletInfo`). A gift is in here once for each of its waves. */
  #waves: BulletInfo[] = []

  build(): void {
    this.#pictures = []
    this.#waves = []
  }

  /** Queues the picture of a gift that appears in the middle of the room. Only the last 5 are kept. */
  show(gift: BulletInfo): void {
    this.#pictures = [...this.#pictures, gift].slice(-MOST_PICTURES)
    this.notifyListeners()
  }

  /**
   * Lets a copy of the gift's picture fly to every receiver, `count` times. If that is too much for the phone, drops
   * the oldest waiting ones. The slowest phones only show the user's own gift, once.
   */
  launch(gift: BulletInfo, count: number): void {
    const waves = [...this.#waves, ...Array<BulletInfo>(Math.min(count, GameBulletInfo.mostWaves)).fill(gift)]
    const most = mostOfEach(waves.reduce((sum, { uids }) => sum + uids.length, 0))
    if (most) this.#waves = lastOfEach(waves, most).slice(-GameBulletInfo.mostWaves)
    else this.#waves = gift.isSelf ? [gift] : []
    this.notifyListeners()
  }

  /**
   * Takes the next gifts out of the queue: `picture` appears in the middle of the room, `wave` flies to its receivers.
   */
  next(): { picture?: BulletInfo | undefined; wave?: BulletInfo | undefined } {
    return { picture: this.#pictures.shift(), wave: this.#waves.shift() }
  }
}
export const giftBulletProvider = GiftBullet.provider('giftBulletProvider')

/**
 * Returns how many waves of each gift may wait (see `GameBulletInfo`). 0 means that the phone is too slow for flying
 * gifts. `copies` is the number of pictures that are waiting to fly.
 */
function mostOfEach(copies: number): number {
  const { smoothFps, mostCopies, smoothWaves, slowFps, slowWaves, slowestFps, slowestWaves } = GameBulletInfo
  const fps = VomoFpsMonitor.uiFps
  if (fps >= smoothFps) return copies < mostCopies ? Number.POSITIVE_INFINITY : smoothWaves
  if (fps >= slowFps) return slowWaves
  return fps >= slowestFps ? slowestWaves : 0
}

function lastOfEach(waves: readonly BulletInfo[], most: number): BulletInfo[] {
  const counts = new Map<BulletInfo, number>()
  const isKept = (gift: BulletInfo) => {
    const count = (counts.get(gift) ?? 0) + 1
    counts.set(gift, count)
    return count <= most
  }
  return waves.toReversed().filter(isKept).reverse()
}
