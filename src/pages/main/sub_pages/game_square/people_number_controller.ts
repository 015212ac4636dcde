import { StateObject } from '#/state/state_object'
import { MINUTE } from '#/utils/time'

const digits = () => Math.floor(100 * Math.random())

/** Number of players on the card of the game square. It is made up, and changes every minute. */
export class PeopleNumberController extends StateObject<number> {
  build(): number {
    this.every(MINUTE, () => this.changeNumber())
    return this.getRandomNumber()
  }

  getRandomNumber(): number {
    return 10 * digits() + digits()
  }

  changeNumber(): void {
    this.state = this.getRandomNumber()
  }
}
export const peopleNumberControllerProvider = PeopleNumberController.provider('peopleNumberControllerProvider', {
  keepAlive: true,
})
