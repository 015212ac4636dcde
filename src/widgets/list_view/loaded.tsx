import type { ReactNode } from 'react'
import type { AsyncStateObject } from '#/state/state_object'
import { useWatch } from '#/state/use_state_object'
import { refusalMessage } from '#/utils/report_failure'
import { VomoLoadingWidget } from '#/widgets/dialogs/vomo_loading'
import { VomoEmptyDataWidget } from './vomo_empty_data_widget'
import { VomoFailedLine, VomoFailedWidget } from './vomo_failed_widget'

interface Props<T, V> {
  of: AsyncStateObject<T>
  /** Selects the part of the value that the view shows. If this part is null, a retry button is shown. */
  part?: (value: NonNullable<T>) => V
  children: (value: NonNullable<V>) => ReactNode
  /** Replaces the standard loading view. */
  loading?: ReactNode
  /** Replaces the standard view of an empty list. */
  empty?: ReactNode
}

/**
 * Shows the value of a state object, or a loading view until it has loaded. If there is no value after a failure, this
 * shows `LoadFailure`. If there is an older value, it stays.
 */
export function Loaded<T, V = T>({ of, part, children, loading, empty }: Props<T, V>): ReactNode {
  const { isLoading, value, error } = useWatch(of)
  const shown = value == null ? null : part ? part(value) : (value as unknown as V)
  if (shown != null) {
    const isEmpty = Array.isArray(shown) && !shown.length
    return isEmpty ? (empty ?? <VomoEmptyDataWidget />) : children(shown)
  }
  if (isLoading && value === undefined && error === undefined)
    return (
      loading ?? (
        <div className="flex grow items-center justify-center transition-opacity delay-400 starting:opacity-0">
          <VomoLoadingWidget />
        </div>
      )
    )
  return <LoadFailure of={of} />
}

/** Says why a state object couldn't be loaded, with a button to retry. */
export function LoadFailure({ of }: { of: AsyncStateObject<unknown> }) {
  const { isLoading, error } = useWatch(of)
  return <VomoFailedWidget text={refusalMessage(error)} isBusy={isLoading} onRetry={() => of.invalidate()} />
}

/** Line with a retry button. Only shown if a state object has no value because its last load has failed. */
export function LoadFailureLine({ of }: { of: AsyncStateObject<unknown> }) {
  const { value, error } = useWatch(of)
  return value === undefined && error !== undefined && <VomoFailedLine onRetry={() => of.invalidate()} />
}
