import { StateObject } from '#/state/state_object'

/** Index of the selected tab on the main page. It can be set before the page opens. */
export class TabIndex extends StateObject<number> {
  build(): number {
    return 0
  }
}
export const tabIndexProvider = TabIndex.provider('tabIndexProvider', { keepAlive: true })
