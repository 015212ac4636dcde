import { StateObject } from '#/state/state_object'
import { MINUTE } from '#/utils/time'

const digits = () => Math.floor(100 * Math.random())

/** A random number that the card of the game square shows as the number of players. It changes every minute. */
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
