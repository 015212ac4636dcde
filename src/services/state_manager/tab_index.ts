import { StateObject } from '../../state/state_object'

/** The tab that a link wants the main page to show; null for none. */
export class TabIndex extends StateObject<number | null> {
  build(): number | null {
    return null
  }
}
export const tabIndexProvider = TabIndex.provider('tabIndexProvider', { keepAlive: true })
