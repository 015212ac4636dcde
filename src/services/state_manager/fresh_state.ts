import { AsyncStateObject } from '#/state/state_object'
import { PagingController } from '#/widgets/list_view/paging_controller'
import { afterAbsence, lifecycleStateProvider } from './phone/lifecycle_state'

/** What the server changes by itself. It loads anew when the user comes back to the application. */
export abstract class FreshState<T> extends AsyncStateObject<T> {
  protected abstract load(): Promise<T>

  build(): Promise<T> {
    this.onDispose(lifecycleStateProvider().listen((state) => state === 'resumed' && this.invalidate()))
    return this.load()
  }

  /** Loads the value again. Never fails: the state tells of an error. */
  async refresh(): Promise<void> {
    await this.fetchLatest().catch(() => {})
  }
}

/** The same for a list, which keeps its place when he was away for a moment only. */
export abstract class FreshList<T> extends PagingController<T> {
  override build() {
    this.onDispose(afterAbsence(() => this.invalidate()))
    return super.build()
  }
}
