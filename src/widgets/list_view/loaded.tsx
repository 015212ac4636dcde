import type { ReactNode } from 'react'
import type { AsyncStateObject } from '#/state/state_object'
import { useWatch } from '#/state/use_state_object'
import { refusalMessage } from '#/utils/report_failure'
import { VomoLoadingWidget } from '#/widgets/dialogs/vomo_loading'
import { VomoEmptyDataWidget } from './vomo_empty_data_widget'
import { VomoFailedWidget } from './vomo_failed_widget'

interface Props<T, V> {
  of: AsyncStateObject<T>
  /** What the view shows of the value, if not all of it. */
  part?: (value: NonNullable<T>) => V
  children: (value: NonNullable<V>) => ReactNode
  /** In place of the standard view while there is nothing to show yet. */
  loading?: ReactNode
  /** In place of the standard view of a list without items. */
  empty?: ReactNode
}

/** What a state object holds, once it is known. Until then it loads; what can't be had says why, or can be tried again. */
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
  const why = refusalMessage(error)
  return why ? <VomoFailedWidget text={why} /> : <VomoFailedWidget isBusy={isLoading} onRetry={() => of.invalidate()} />
}
