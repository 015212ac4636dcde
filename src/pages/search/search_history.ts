import { AsyncStateObject } from '#/state/state_object'
import { SpUtil } from '#/utils/sp_util'

const KEY = 'search_history'
const MOST = 25

/** Keywords that the user has searched for, newest first. */
export class SearchHistory extends AsyncStateObject<readonly string[]> {
  build(): Promise<readonly string[]> {
    return SpUtil.getStringList(KEY, [])
  }

  async add(keyword: string): Promise<void> {
    const before = await this.future
    await this.#set([keyword, ...before.filter((other) => other !== keyword)].slice(0, MOST))
  }

  clearHistory(): Promise<void> {
    return this.#set([])
  }

  async #set(keywords: readonly string[]) {
    this.value = keywords
    await SpUtil.setStringList(KEY, keywords)
  }
}
export const searchHistoryProvider = SearchHistory.provider('searchHistoryProvider')
