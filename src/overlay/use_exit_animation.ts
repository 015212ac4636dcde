import { type Key, useEffect, useState } from 'react'

export type Leaving<T> = T & { readonly leaving?: true }

/**
 * Returns the items, and for `ms` milliseconds also those that were removed, in their old place and marked as
 * `leaving`. So a view can animate their removal.
 */
export function useExitAnimation<T extends { readonly key: Key }>(
  items: readonly T[],
  ms: number,
): readonly Leaving<T>[] {
  const [state, setState] = useState<{ items: readonly T[]; shown: readonly Leaving<T>[] }>({ items, shown: items })
  const shown = items === state.items ? state.shown : withLeaving(state.shown, items)
  if (items !== state.items) setState({ items, shown })
  useEffect(() => {
    if (!shown.some((item) => item.leaving)) return
    const timer = setTimeout(() => setState(({ items }) => ({ items, shown: items })), ms)
    return () => clearTimeout(timer)
  }, [shown, ms])
  return shown
}

function withLeaving<T extends { readonly key: Key }>(
  before: readonly Leaving<T>[],
  items: readonly T[],
): readonly Leaving<T>[] {
  const shown: Leaving<T>[] = [...items]
  const place = (item: T | undefined) => shown.findIndex(({ key }) => key === item?.key)
  before.forEach((item, i) => {
    if (place(item) < 0) shown.splice(place(before[i - 1]) + 1, 0, { ...item, leaving: true })
  })
  return shown
}
