import { memo, type ReactNode, type Ref, useEffect, useRef, useState } from 'react'
import { Boundary } from '#/overlay/boundary'
import { useWatch } from '#/state/use_state_object'
import { tr } from '#/utils/translate'
import { More } from './paged_items'
import type { PagingController } from './paging_controller'

interface Props<T> {
  list: PagingController<T>
  children: (item: T) => ReactNode
  /** Of the scroller, which is as tall as its items while there is room: `px-16`. */
  className?: string
  /** The scroller. Its place 0 is the bottom. */
  ref?: Ref<HTMLDivElement>
}

/** A chat: the first item stands at the bottom, and the next ones load above. Whoever reads further up stays there. */
export function ReversedItems<T>({ list, children, className = '', ref }: Props<T>) {
  const { value } = useWatch(list)
  const isEmpty = !value?.items.length
  const [isOpen, setIsOpen] = useState(false)
  const log = useRef<HTMLUListElement>(null)
  useEffect(() => {
    log.current!.getBoundingClientRect() // what is there by now has its place, and doesn't rise
    setIsOpen(!isEmpty)
    // Not only once it is seen: a sheet that rises may not tell.
    if (isEmpty) void list.more()
  }, [list, isEmpty])
  return (
    <div ref={ref} className={`flex min-h-0 flex-col-reverse overflow-y-auto overscroll-contain ${className}`}>
      <div className="shrink-0">
        {value?.next && (
          // Else the browser would hold this row in its place, and run away with it to the oldest item.
          <div className="[overflow-anchor:none]">
            <More list={list} />
          </div>
        )}
        <ul ref={log} role="log" aria-label={tr('Chat')} className={isOpen ? risingLast : ''}>
          {value?.items.toReversed().map((item) => (
            <Boundary key={list.idOf(item)}>
              <Row item={item} view={children} />
            </Boundary>
          ))}
        </ul>
      </div>
    </div>
  )
}

/** What comes later pushes the rest up. */
const risingLast =
  '[interpolate-size:allow-keywords] *:last:transition-[height,opacity] *:last:duration-200 *:last:starting:h-0 *:last:starting:opacity-0'

interface RowProps<T> {
  item: T
  view: (item: T) => ReactNode
}
const Row = memo(<T,>({ item, view }: RowProps<T>) => <li className="grid grid-cols-1">{view(item)}</li>) as <T>(
  props: RowProps<T>,
) => ReactNode
