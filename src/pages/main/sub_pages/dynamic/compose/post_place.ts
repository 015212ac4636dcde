import { type Place, position } from '#/platform/position'
import { StateObject } from '#/state/state_object'
import { Logger } from '#/utils/logger/logger'
import { places } from '#/widgets/map/places'

export interface NamedPlace {
  /** Undefined while the phone's position is unknown, or if it isn't available, for example without permission. */
  readonly place?: Place
  readonly address: string
}

/** Place of the post that the user is writing: the phone's position, until the user chooses another place. */
export class PostPlace extends StateObject<NamedPlace> {
  #isChosen = false

  build(): NamedPlace {
    this.keepAliveDuring(this.#locate()).catch((error) =>
      Logger.user('location_failed', 'No position for a new post', error),
    )
    return { address: '' }
  }

  choose(chosen: NamedPlace): void {
    this.#isChosen = true
    this.state = chosen
  }

  async #locate(): Promise<void> {
    const place = await position.current()
    if (this.#isChosen) return
    this.state = { place, address: '' }
    const address = await places.townAt(place)
    if (!this.#isChosen) this.state = { place, address }
  }
}
export const postPlaceProvider = PostPlace.provider('postPlaceProvider')
