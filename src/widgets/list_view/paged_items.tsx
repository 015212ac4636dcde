import { memo, type ReactNode, useEffect, useRef } from 'react'
import { Boundary } from '../../overlay/boundary'
import { useWatch } from '../../state/use_state_object'
import { tr } from '../../utils/translate'
import type { PagingController } from './paging_controller'
import { whenEmptyData } from './vomo_empty_data_widget'
import { VomoFailedWidget } from './vomo_failed_widget'

export interface PagedItemsProps<T> {
  list: PagingController<T>
  children: (item: T, index: number) => ReactNode
  /** Lays out the items: `grid grid-cols-4 gap-10`. */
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
        <ul className={className}>
          {items.map((item, index) => (
            <Boundary key={list.idOf(item)}>
              <Item item={item} index={index} view={children as ItemProps['view']} />
            </Boundary>
          ))}
        </ul>
        {state.value?.next ? <More list={list} /> : end}
      </>
    ),
    { error: (error) => (error === 'empty' ? empty : <VomoFailedWidget onRetry={() => list.refresh()} />) },
  )
}

interface ItemProps {
  item: unknown
  index: number
  view: (item: unknown, index: number) => ReactNode
}

/** Laid out only near the screen. */
const Item = memo(({ item, index, view }: ItemProps) => (
  <li className="[contain-intrinsic-size:auto_calc(72*var(--w))] [content-visibility:auto]">{view(item, index)}</li>
))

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
