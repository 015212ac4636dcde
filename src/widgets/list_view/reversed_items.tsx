import { memo, type ReactNode, type Ref, useEffect, useRef, useState } from 'react'
import { Boundary } from '#/overlay/boundary'
import { useWatch } from '#/state/use_state_object'
import { tr } from '#/utils/translate'
import { More } from './paged_items'
import type { PagingController } from './paging_controller'

interface Props<T> {
  list: PagingController<T>
  children: (item: T) => ReactNode
  /** Classes of the scrolling element, such as `px-16`. It grows with its items, up to the height of its parent. */
  className?: string
  /** The scrolling element. Its `scrollTop` is 0 at the bottom. */
  ref?: Ref<HTMLDivElement>
}

/**
 * Messages of a chat. The first item of the list, which is the newest, is at the bottom, and older pages load above. If
 * the user has scrolled up, new messages don't move what they are reading.
 */
export function ReversedItems<T>({ list, children, className = '', ref }: Props<T>) {
  const { value } = useWatch(list)
  const isEmpty = !value?.items.length
  const [isOpen, setIsOpen] = useState(false)
  const log = useRef<HTMLUListElement>(null)
  useEffect(() => {
    log.current!.getBoundingClientRect() // lays out the present rows, so that only later ones are animated
    setIsOpen(!isEmpty)
    // Loads the first messages. `More` would wait until it is visible, which may not be reported while a sheet is
    // opening.
    if (isEmpty) void list.more()
  }, [list, isEmpty])
  return (
    <div ref={ref} className={`flex min-h-0 flex-col-reverse overflow-y-auto overscroll-contain ${className}`}>
      <div className="shrink-0">
        {value?.next && (
          // Without this, the browser would keep this row in view as items are added, and scroll up to the oldest one.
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

/** Classes that make a new message grow from the bottom and push the others up. */
const risingLast =
  '[interpolate-size:allow-keywords] *:last:transition-[height,opacity] *:last:duration-200 *:last:starting:h-0 *:last:starting:opacity-0'

interface RowProps<T> {
  item: T
  view: (item: T) => ReactNode
}
const Row = memo(<T,>({ item, view }: RowProps<T>) => <li className="grid grid-cols-1">{view(item)}</li>) as <T>(
  props: RowProps<T>,
) => ReactNode
