import { AsyncStateObject } from '#/state/state_object'
import { PagingController } from '#/widgets/list_view/paging_controller'
import { onLateReturn, onReturn } from './phone/lifecycle_state'

/** State that changes on the server at any time. It is loaded again whenever the user returns to the application. */
export abstract class FreshState<T> extends AsyncStateObject<T> {
  protected abstract load(): Promise<T>

  build(): Promise<T> {
    this.onDispose(onReturn(() => this.invalidate()))
    return this.load()
  }

  /** Loads the value again. Never rejects: after a failure, the state has the error. */
  async refresh(): Promise<void> {
    await this.fetchLatest().catch(() => {})
  }
}

/**
 * A list that is loaded again when the user returns to the application after more than 10 minutes. After a shorter time
 * it stays as it is, so that users keep their scroll position.
 */
export abstract class FreshList<T> extends PagingController<T> {
  override build() {
    this.onDispose(onLateReturn(() => this.invalidate()))
    return super.build()
  }
}
