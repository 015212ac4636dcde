import { type ReactNode, startTransition, useLayoutEffect, useRef, useState } from 'react'
import { Boundary } from '#/overlay/boundary'
import { watchNearScreen } from '#/utils/watch_visibility'

/** Number of rows that render immediately: more than fit on a screen. */
const FIRST = 12

interface Props {
  /** Place of the row in its list, from 0. */
  index: number
  /**
   * Classes that give the row its height before it has rendered: `h-80`, or `min-h-80` if heights differ. The row cuts
   * off content outside its box, so the padding at its sides must belong to the row, not to the list.
   */
  className: string
  children: ReactNode
}

/** Item of a long list that is loaded as a whole. It renders its content when it first comes near the screen. */
export function LazyRow({ index, className, children }: Props) {
  const place = useRef<HTMLLIElement>(null)
  const [isRendered, setRendered] = useState(index < FIRST)
  useLayoutEffect(
    () => watchNearScreen(place.current!, (isNear) => isNear && startTransition(() => setRendered(true))),
    [],
  )
  return (
    <li ref={place} className={`[contain-intrinsic-height:auto_0px] [content-visibility:auto] ${className}`}>
      {isRendered && <Boundary>{children}</Boundary>}
    </li>
  )
}
