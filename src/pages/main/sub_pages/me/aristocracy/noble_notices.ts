import { jsonObject } from '#/model/record'
import { longLinkGlobalHandlerProvider } from '#/services/long_link/handlers/long_link_global_handler'
import { StateObject } from '#/state/state_object'
import { retryImport } from '#/utils/wait'

/** Waits for users with a noble title to come online, and then shows a banner on whichever page is open. */
export class NobleNotices extends StateObject<void> {
  build(): void {
    const listener = async (news: unknown) => {
      const { announceNoble } = await retryImport(() => import('./announce_noble'))
      await announceNoble(news)
    }
    this.onDispose(longLinkGlobalHandlerProvider().addSubscriber('GlobalAristocracyOnlineEvent', jsonObject, listener))
  }
}
export const nobleNoticesProvider = NobleNotices.provider('nobleNoticesProvider')
