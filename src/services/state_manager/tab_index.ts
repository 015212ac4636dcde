import { StateObject } from '#/state/state_object'

/** The tab of the main page that is on the screen, or will be when the page opens. */
export class TabIndex extends StateObject<number> {
  build(): number {
    return 0
  }
}
export const tabIndexProvider = TabIndex.provider('tabIndexProvider', { keepAlive: true })
