import { memo, type ReactNode, useEffect, useRef, useState } from 'react'
import { Boundary } from '../../overlay/boundary'
import { useWatch } from '../../state/use_state_object'
import { tr } from '../../utils/translate'
import type { PagingController } from './paging_controller'
import { whenEmptyData } from './vomo_empty_data_widget'
import { VomoFailedWidget } from './vomo_failed_widget'

export interface PagedItemsProps<T> {
  list: PagingController<T>
  children: (item: T, index: number) => ReactNode
  /** Lays out the items, without room above or below them: `grid grid-cols-4 gap-10 px-16`. */
  className?: string
  /** In place of the standard view of a list without items. */
  empty?: ReactNode
  /** Stands after the last item when there are no more. */
  end?: ReactNode
}

/** The items of a list in a scrolling page. The next ones load before the user gets to the end. */
export function PagedItems<T>({ list, children, className, empty, end }: PagedItemsProps<T>) {
  const state = useWatch(list)
  return whenEmptyData(
    { ...state, value: state.value?.items },
    (items) => (
      <>
        {Array.from({ length: Math.ceil(items.length / BLOCK) }, (_, i) => (
          <Block key={i} {...{ list, items, className }} start={i * BLOCK} view={children} />
        ))}
        {state.value?.next ? <More list={list} /> : end}
      </>
    ),
    { error: (error) => (error === 'empty' ? empty : <VomoFailedWidget onRetry={() => list.refresh()} />) },
  )
}

/** Fills whole rows of up to four columns. */
const BLOCK = 12

interface BlockProps<T> {
  list: PagingController<T>
  items: readonly T[]
  start: number
  view: (item: T, index: number) => ReactNode
  className: string | undefined
}

/** A few items of a long list. They are made when they come near the screen, and then laid out only there. */
function Block<T>({ list, items, start, view, className = '' }: BlockProps<T>) {
  const [isNear, setNear] = useState(start === 0)
  const block = useRef<HTMLUListElement>(null)
  useEffect(() => {
    const { current } = block
    const see = (event: Event) => {
      if (!(event as ContentVisibilityAutoStateChangeEvent).skipped) setNear(true)
    }
    current!.addEventListener('contentvisibilityautostatechange', see)
    return () => current!.removeEventListener('contentvisibilityautostatechange', see)
  }, [])
  const end = start + BLOCK
  return (
    <ul
      ref={block}
      className={`[contain-intrinsic-size:auto_calc(864*var(--w))] [content-visibility:auto] ${isNear ? '' : 'h-864'} ${className}`}
    >
      {isNear &&
        items.slice(start, end).map((item, i) => (
          <Boundary key={list.idOf(item)}>
            <Item item={item} index={start + i} view={view} />
          </Boundary>
        ))}
      {/* Leaves the gap to the next block. */}
      {end < items.length && <li aria-hidden className="col-span-full" />}
    </ul>
  )
}

interface ItemProps<T> {
  item: T
  index: number
  view: (item: T, index: number) => ReactNode
}

const Item = memo(<T,>({ item, index, view }: ItemProps<T>) => (
  <li className="grid grid-cols-1">{view(item, index)}</li>
)) as <T>(props: ItemProps<T>) => ReactNode

/** What stands after the last item while there are more. Its top reaches up to where they are asked for. */
export function More<T>({ list }: { list: PagingController<T> }) {
  const { value } = useWatch(list)
  const mark = useRef<HTMLSpanElement>(null)
  useEffect(() => {
    if (value?.hasFailed) return
    const observer = new IntersectionObserver(([mark]) => mark?.isIntersecting && void list.more())
    observer.observe(mark.current!)
    return () => observer.disconnect()
  }, [list, value])
  return (
    <div className="relative flex h-60 items-center justify-center gap-16 text-[#757575] sp-13">
      <span ref={mark} className="pointer-events-none absolute bottom-0 h-800 w-1" />
      {value?.hasFailed ? (
        <button className="relative" onClick={() => list.more()}>
          {tr('Load failed')} · {tr('refresh')}
        </button>
      ) : (
        value?.loading && (
          <>
            <span className="size-16 animate-spin rounded-full border-2 border-current border-t-transparent" />
            {tr('Loading...')}
          </>
        )
      )}
    </div>
  )
}
