import { RoomState } from '#/services/room_manager/room_state'
import { VomoFpsMonitor } from '#/utils/phone/vomo_fps_monitor'

/** The copies of one gift. They leave from its picture in the middle of the room. */
export interface BulletInfo {
  readonly icon: string
  readonly uids: readonly number[]
  readonly isSelf: boolean
  /** A copy has reached its receiver. */
  readonly onArrival: (uid: number) => void
  /** How many are on their way. */
  flying: number
}

/** When a phone draws fewer frames a second, less flies. Of each gift only the last waves remain. */
export const GameBulletInfo = {
  smoothFps: 24,
  /** With so many copies in the queue, even a fast phone has enough. */
  mostCopies: 400,
  smoothWaves: 8,
  slowFps: 16,
  slowWaves: 5,
  slowestFps: 8,
  slowestWaves: 3,
  mostWaves: 100,
}
const MOST_PICTURES = 5

/** Gifts that wait to fly to the seats. */
export class GiftBullet extends RoomState<void> {
  #pictures: BulletInfo[] = []
  /** Each gift as often as it has waves. */
  #waves: BulletInfo[] = []

  build(): void {
    this.#pictures = []
    this.#waves = []
  }

  /** Shows the gift in the middle. */
  show(gift: BulletInfo): void {
    this.#pictures = [...this.#pictures, gift].slice(-MOST_PICTURES)
    this.notifyListeners()
  }

  /** Sends its copies, in so many waves. */
  launch(gift: BulletInfo, count: number): void {
    const waves = [...this.#waves, ...Array<BulletInfo>(Math.min(count, GameBulletInfo.mostWaves)).fill(gift)]
    const most = mostOfEach(waves.reduce((sum, { uids }) => sum + uids.length, 0))
    if (most) this.#waves = lastOfEach(waves, most).slice(-GameBulletInfo.mostWaves)
    else this.#waves = gift.isSelf ? [gift] : []
    this.notifyListeners()
  }

  /** The next picture and the next wave, if any. */
  next(): { picture?: BulletInfo | undefined; wave?: BulletInfo | undefined } {
    return { picture: this.#pictures.shift(), wave: this.#waves.shift() }
  }
}
export const giftBulletProvider = GiftBullet.provider('giftBulletProvider')

/** How many waves each gift may have, with so many copies in the queue. */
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
