import { jsonObject } from '#/model/record'
import { longLinkGlobalHandlerProvider } from '#/services/long_link/handlers/long_link_global_handler'
import { StateObject } from '#/state/state_object'
import { retryImport } from '#/utils/wait'

/** Shows a banner on any page when a user with a noble title comes online. */
export class NobleNotices extends StateObject<void> {
  build(): void {
    const hear = async (news: unknown) => {
      const { announceNoble } = await retryImport(() => import('./announce_noble'))
      await announceNoble(news)
    }
    this.onDispose(longLinkGlobalHandlerProvider().addSubscriber('GlobalAristocracyOnlineEvent', jsonObject, hear))
  }
}
export const nobleNoticesProvider = NobleNotices.provider('nobleNoticesProvider')
