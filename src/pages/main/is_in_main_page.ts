import { router } from '../../router/app_router'
import { MainPageRoute } from '../../router/routes'
import { tabIndexProvider } from '../../services/state_manager/tab_index'
import { StateObject } from '../../state/state_object'

/** Whether the first tab of the main page is on the screen. What moves there rests while it isn't. */
export class IsInMainPage extends StateObject<boolean> {
  build(): boolean {
    return this.watch(router).at(-1)?.route === MainPageRoute && this.watch(tabIndexProvider()) === 0
  }
}
export const isInMainPageProvider = IsInMainPage.provider('isInMainPageProvider')
