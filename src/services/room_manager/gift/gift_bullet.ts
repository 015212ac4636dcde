import { RoomState } from '#/services/room_manager/room_state'
import { VomoFpsMonitor } from '#/utils/phone/vomo_fps_monitor'

/** A gift that flies to the seats: its picture appears in the middle of the room, and a copy flies to each receiver. */
export interface BulletInfo {
  readonly icon: string
  readonly uids: readonly number[]
  readonly isSelf: boolean
  /** Called when a copy of the gift has reached its receiver. */
  readonly onArrival: (uid: number) => void
  /** Number of copies of the gift that are flying now. */
  flying: number
}

/** Limits for flying gifts. A wave is one copy for each receiver. The lower the frame rate, the fewer waves fly. */
export const GameBulletInfo = {
  smoothFps: 24,
  /** If at least this many copies are waiting, the waves are limited even at a high frame rate. */
  mostCopies: 400,
  smoothWaves: 8,
  slowFps: 16,
  slowWaves: 5,
  slowestFps: 8,
  slowestWaves: 3,
  mostWaves: 100,
}
const MOST_PICTURES = 5

/** Gifts that are waiting to fly to the seats of a room. */
export class GiftBullet extends RoomState<void> {
  #pictures: BulletInfo[] = []
  /** Waves of gifts that are waiting to fly. Each entry is one wave, so the same gift may be in here many times. */
  #waves: BulletInfo[] = []

  build(): void {
    this.#pictures = []
    this.#waves = []
  }

  /** Queues the picture of a gift for the middle of the room. */
  show(gift: BulletInfo): void {
    this.#pictures = [...this.#pictures, gift].slice(-MOST_PICTURES)
    this.notifyListeners()
  }

  /** Queues `count` waves of copies of the gift. If there are too many for the phone, only the last ones are kept. */
  launch(gift: BulletInfo, count: number): void {
    const waves = [...this.#waves, ...Array<BulletInfo>(Math.min(count, GameBulletInfo.mostWaves)).fill(gift)]
    const most = mostOfEach(waves.reduce((sum, { uids }) => sum + uids.length, 0))
    if (most) this.#waves = lastOfEach(waves, most).slice(-GameBulletInfo.mostWaves)
    else this.#waves = gift.isSelf ? [gift] : []
    this.notifyListeners()
  }

  /** Removes the next picture and the next wave, if any, and returns them. */
  next(): { picture?: BulletInfo | undefined; wave?: BulletInfo | undefined } {
    return { picture: this.#pictures.shift(), wave: this.#waves.shift() }
  }
}
export const giftBulletProvider = GiftBullet.provider('giftBulletProvider')

/** Returns how many waves of each gift may wait, by the frame rate and the number of waiting copies. */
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
