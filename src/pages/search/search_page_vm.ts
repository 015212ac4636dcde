import type { Unsubscribe } from '#/state/notifier'
import { StateObject } from '#/state/state_object'
import { searchHistoryProvider } from './search_history'
import { roomHitsProvider, userHitsProvider } from './search_hits'

interface SearchPageRenderData {
  /** Text in the input field. */
  readonly text: string
  /** Keyword of the shown results. Empty while the history is shown. */
  readonly keyword: string
  /** True once the user has submitted a search. After that, results stay visible even if the field is empty. */
  readonly showResult: boolean
}

/** Debounce time in milliseconds: the search starts this long after the last change of the text. */
const PAUSE = 300

/** State of the search page: the text in the field, and the keyword of the results. */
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

  /** Shows the results for a keyword. If they have been loaded before, loads them again: there may be new rooms. */
  doSearch(text: string): void {
    const keyword = text.trim()
    if (!keyword) return
    this.#endPause?.()
    for (const hits of [roomHitsProvider.existing(keyword), userHitsProvider.existing(keyword)])
      if (hits && !hits.state.isLoading) hits.invalidate()
    this.state = { text, keyword, showResult: true }
    this.remember()
  }

  /** Adds the keyword to the history. Called when the user submits it or opens a result. */
  remember(): void {
    void searchHistoryProvider().add(this.state.keyword)
  }
}
export const searchPageVMProvider = SearchPageVM.provider('searchPageVMProvider')
