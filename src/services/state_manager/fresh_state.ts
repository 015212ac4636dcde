import { AsyncStateObject } from '#/state/state_object'
import { lifecycleStateProvider } from './phone/lifecycle_state'

/** What the server changes by itself. It loads anew when the user comes back to the application. */
export abstract class FreshState<T> extends AsyncStateObject<T> {
  protected abstract load(): Promise<T>

  build(): Promise<T> {
    this.onDispose(lifecycleStateProvider().listen((state) => state === 'resumed' && this.invalidate()))
    return this.load()
  }

  refresh(): Promise<T> {
    this.invalidate()
    return this.future
  }
}
