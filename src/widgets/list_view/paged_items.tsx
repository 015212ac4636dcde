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
  /** Lays out the items, without room above or below them: `grid grid-cols-4 gap-10 px-16`. */
  className?: string
  /** The first item to show, when others stand elsewhere. */
  from?: number
  /** The outline of an item, while the first page loads: `h-180 rounded-w-16`. By default a tile of a grid, else a row. */
  outline?: string
  /** In place of the standard view of a list without items. */
  empty?: ReactNode
  /** Stands after the last item when there are no more. */
  end?: ReactNode
}

/** The items of a list in a scrolling page. The next ones load before the user gets to the end. */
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

/** Fills whole rows of up to four columns. */
const BLOCK = 12
/** How many of a list are made with its page. The rest comes once these are on the screen. */
const FIRST = 4

interface BlockProps<T> {
  list: PagingController<T>
  items: readonly T[]
  start: number
  count: number
  view: (item: T, index: number) => ReactNode
  className: string | undefined
  /** Makes the first `next` items of the list, once these come near the screen. */
  make: (count: (before: number) => number) => void
  next: number
}

/** A few items of a long list. They are laid out only near the screen, where they have the next ones made. */
const Block = memo(<T,>({ list, items, start, count, view, className = '', make, next }: BlockProps<T>) => {
  const block = useRef<HTMLUListElement>(null)
  const isNear = useRef(true)
  // After a change in a long list, what is on the screen comes first.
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
          {/* What doesn't ask for its place isn't drawn anew when that changes. */}
          <Item item={item} index={view.length > 1 ? start + i : 0} view={view} />
        </Boundary>
      ))}
      {/* Leaves the gap to the next block. */}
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

/** What stands after the last item while there are more. They are asked for before it comes into view. */
export function More({ list }: { list: PagingController<unknown> }) {
  const { value } = useWatch(list)
  const box = useRef<HTMLDivElement>(null)
  useEffect(() => {
    if (value?.hasFailed) return
    // During a fling it may come into view in the same breath in which it was made: the last report counts.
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
