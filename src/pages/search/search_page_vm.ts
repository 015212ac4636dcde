import type { Unsubscribe } from '#/state/notifier'
import { StateObject } from '#/state/state_object'
import { searchHistoryProvider } from './search_history'

interface SearchPageRenderData {
  /** In the field. */
  readonly text: string
  /** What the results are for; empty while the history shows. */
  readonly keyword: string
  /** The user has sent a search off. From then on there are always results. */
  readonly showResult: boolean
}

/** Milliseconds without a letter after which the search begins by itself. */
const PAUSE = 300

/** What the user looks for. */
export class SearchPageVM extends StateObject<SearchPageRenderData> {
  #endPause: Unsubscribe | undefined

  build(): SearchPageRenderData {
    return { text: '', keyword: '', showResult: false }
  }

  type(text: string): void {
    this.#endPause?.()
    this.state = { ...this.state, text }
    this.#endPause = this.after(PAUSE, () => {
      const { keyword, showResult } = this.state
      this.state = { ...this.state, keyword: text.trim() || (showResult ? keyword : '') }
    })
  }

  doSearch(text: string): void {
    const keyword = text.trim()
    if (!keyword) return
    this.#endPause?.()
    this.state = { text, keyword, showResult: true }
    this.remember()
  }

  /** Keeps what has led somewhere. */
  remember(): void {
    void searchHistoryProvider().add(this.state.keyword)
  }
}
export const searchPageVMProvider = SearchPageVM.provider('searchPageVMProvider')
