import {
  memo,
  type ReactNode,
  startTransition,
  useDeferredValue,
  useEffect,
  useLayoutEffect,
  useRef,
  useState,
} from 'react'
import { Boundary } from '#/overlay/boundary'
import { useWatch } from '#/state/use_state_object'
import { tr } from '#/utils/translate'
import { watchNearScreen } from '#/utils/watch_visibility'
import { VomoSpinner } from '#/widgets/vomo_spinner'
import { Loaded } from './loaded'
import { Outlines } from './outlines'
import type { PagingController } from './paging_controller'
import { VomoFailedLine } from './vomo_failed_widget'

export interface PagedItemsProps<T> {
  list: PagingController<T>
  children: (item: T, index: number) => ReactNode
  /**
   * Classes that lay out the items: `grid grid-cols-4 gap-10 px-16`. They are set on each block of 12 items, so they
   * mustn't add space above or below.
   */
  className?: string
  /** Index of the first item to show here. For lists whose first items are shown in another view. */
  from?: number
  /**
   * Classes for the placeholder of an item while the first page loads: `h-180 rounded-w-16`. By default, it is a square
   * in a grid, and a row with an avatar in other lists.
   */
  outline?: string
  /** Replaces the standard view of an empty list. */
  empty?: ReactNode
  /** Shown after the last item once all pages have loaded, for example "No more information". */
  end?: ReactNode
}

/**
 * Items of a list that loads page by page, for use inside a scrolling element. The next page loads before the user
 * reaches the end.
 */
export function PagedItems<T>({ list, children, className, from = 0, outline, empty, end }: PagedItemsProps<T>) {
  const [made, make] = useState(FIRST)
  const isGrid = className?.includes('grid')
  return (
    <Loaded
      of={list}
      part={({ items }) => items}
      loading={
        <Outlines className={className} place={outline ?? (isGrid ? 'aspect-square rounded-w-12' : undefined)} />
      }
      empty={empty}
    >
      {(items) => (
        <>
          {Array.from({ length: Math.ceil(Math.min(items.length - from, made) / BLOCK) }, (_, i) => (
            <Block
              key={i}
              {...{ list, items, className, make }}
              start={from + i * BLOCK}
              count={Math.min(BLOCK, made - i * BLOCK)}
              next={(i + 2) * BLOCK}
              view={children}
            />
          ))}
          {items.length - from <= made && (list.value?.next ? <More list={list} /> : end)}
        </>
      )}
    </Loaded>
  )
}

/** Number of items in a block. It fills whole rows of a grid with up to four columns. */
const BLOCK = 12
/** Number of items that render first, so that the list appears quickly. More follow as the user gets near them. */
const FIRST = 4

interface BlockProps<T> {
  list: PagingController<T>
  items: readonly T[]
  start: number
  count: number
  view: (item: T, index: number) => ReactNode
  className: string | undefined
  /** Sets the number of items that are rendered. The block raises it to `next` when it comes near the screen. */
  make: (count: (before: number) => number) => void
  next: number
}

/**
 * Block of items in a long list. The browser lays it out only near the screen. When it gets there, the next block
 * renders, too.
 */
const Block = memo(<T,>({ list, items, start, count, view, className = '', make, next }: BlockProps<T>) => {
  const block = useRef<HTMLUListElement>(null)
  const isNear = useRef(true)
  // When a long list changes, the blocks near the screen render first, and the others when there is time.
  const former = useDeferredValue(items)
  const shown = isNear.current ? items : former
  const see = (isSeen: boolean) => {
    isNear.current = isSeen
    if (isSeen) startTransition(() => make((before) => Math.max(before, next)))
  }
  useLayoutEffect(() => watchNearScreen(block.current!, see), [make, next])
  return (
    <ul
      ref={block}
      className={`shrink-0 [contain-intrinsic-size:auto_calc(864*var(--w))] [content-visibility:auto] [overflow-clip-margin:24px] ${className}`}
    >
      {shown.slice(start, start + count).map((item, i) => (
        <Boundary key={list.idOf(item)}>
          {/* A view that doesn't use the index isn't rendered again when the index changes. */}
          <Item item={item} index={view.length > 1 ? start + i : 0} view={view} />
        </Boundary>
      ))}
      {/* Empty item that adds the grid's gap between this block and the next one. */}
      {start + BLOCK < shown.length && <li aria-hidden className="col-span-full" />}
    </ul>
  )
}) as <T>(props: BlockProps<T>) => ReactNode

interface ItemProps<T> {
  item: T
  index: number
  view: (item: T, index: number) => ReactNode
}

const Item = memo(<T,>({ item, index, view }: ItemProps<T>) => (
  <li className="grid grid-cols-1">{view(item, index)}</li>
)) as <T>(props: ItemProps<T>) => ReactNode

/**
 * Row after the last loaded item while there are more pages. It loads the next page shortly before the user gets there.
 * After a failure, it shows a retry button.
 */
export function More({ list }: { list: PagingController<unknown> }) {
  const { value } = useWatch(list)
  const box = useRef<HTMLDivElement>(null)
  useEffect(() => {
    if (value?.hasFailed) return
    // During a fast scroll, one call may report several changes. Only the last one is current.
    const observer = new IntersectionObserver((reports) => reports.at(-1)!.isIntersecting && void list.more(), {
      scrollMargin: '800px',
    })
    observer.observe(box.current!)
    return () => observer.disconnect()
  }, [list, value])
  return (
    <div
      ref={box}
      className="flex h-60 shrink-0 items-center justify-center gap-16 text-[#757575] transition-opacity delay-300 starting:opacity-0 sp-13"
    >
      {value?.hasFailed ? (
        <VomoFailedLine onRetry={() => void list.more()} />
      ) : (
        value?.loading && (
          <>
            <VomoSpinner className="size-16" />
            <span>{tr('Loading...')}</span>
          </>
        )
      )}
    </div>
  )
}
