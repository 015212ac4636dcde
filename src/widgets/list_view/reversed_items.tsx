import { memo, type ReactNode } from 'react'
import { Boundary } from '../../overlay/boundary'
import { useWatch } from '../../state/use_state_object'
import { More } from './paged_items'
import type { PagingController } from './paging_controller'

interface Props<T> {
  list: PagingController<T>
  children: (item: T) => ReactNode
  /** Of the scroller, which is as tall as its items while there is room: `px-16`. */
  className?: string
}

/** A chat: the first item stands at the bottom, and the next ones load above. Whoever reads further up stays there. */
export function ReversedItems<T>({ list, children, className = '' }: Props<T>) {
  const { value } = useWatch(list)
  return (
    <ul className={`flex min-h-0 flex-col-reverse overflow-y-auto overscroll-contain ${className}`}>
      {value?.items.map((item) => (
        <Boundary key={list.idOf(item)}>
          <Row item={item} view={children} />
        </Boundary>
      ))}
      {value?.next && <More list={list} />}
    </ul>
  )
}

interface RowProps<T> {
  item: T
  view: (item: T) => ReactNode
}
const Row = memo(<T,>({ item, view }: RowProps<T>) => <li className="grid shrink-0 grid-cols-1">{view(item)}</li>) as <
  T,
>(
  props: RowProps<T>,
) => ReactNode
