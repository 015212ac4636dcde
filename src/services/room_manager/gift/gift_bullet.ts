import { VomoFpsMonitor } from '../../../utils/vomo_fps_monitor'
import { RoomState } from '../room_state'

/** The copies of one gift. They leave from its picture in the middle of the room. */
export interface Volley {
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
  #pictures: Volley[] = []
  /** Each gift as often as it has waves. */
  #waves: Volley[] = []

  build(): void {
    this.#pictures = []
    this.#waves = []
  }

  /** Shows the gift in the middle. */
  show(volley: Volley): void {
    this.#pictures = [...this.#pictures, volley].slice(-MOST_PICTURES)
    this.announce()
  }

  /** Sends its copies, in so many waves. */
  launch(volley: Volley, count: number): void {
    const waves = [...this.#waves, ...Array<Volley>(Math.min(count, GameBulletInfo.mostWaves)).fill(volley)]
    const most = mostOfEach(waves.reduce((sum, { uids }) => sum + uids.length, 0))
    if (most) this.#waves = lastOfEach(waves, most).slice(-GameBulletInfo.mostWaves)
    else this.#waves = volley.isSelf ? [volley] : []
    this.announce()
  }

  /** The next picture and the next wave, if any. */
  next(): { picture?: Volley | undefined; wave?: Volley | undefined } {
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

function lastOfEach(waves: readonly Volley[], most: number): Volley[] {
  const counts = new Map<Volley, number>()
  const isKept = (volley: Volley) => {
    const count = (counts.get(volley) ?? 0) + 1
    counts.set(volley, count)
    return count <= most
  }
  return waves.toReversed().filter(isKept).reverse()
}
