import { type KeyboardEvent, useLayoutEffect, useRef } from 'react'
import { scrollBehavior } from '#/utils/motion'

interface Props {
  /** Name for screen readers. */
  label: string
  items: readonly string[]
  /** Index of the selected item, which is shown in the middle of the wheel. */
  index: number
  onChanged: (index: number) => void
}

/** Column of texts that the user scrolls to select one, as in a date picker. */
export function Wheel({ label, items, index, onChanged }: Props) {
  const wheel = useRef<HTMLDivElement>(null)
  const rowHeight = () => wheel.current!.firstElementChild!.getBoundingClientRect().height
  /** Index to which the user has scrolled. The parent may not have passed it back as `index` yet. */
  const middle = useRef(0)
  useLayoutEffect(() => {
    if (middle.current === index) return
    middle.current = index
    wheel.current!.scrollTop = index * rowHeight()
  })

  const turn = (to: number) => wheel.current!.scrollTo({ top: to * rowHeight(), behavior: scrollBehavior() })
  const onKeyDown = (event: KeyboardEvent) => {
    const step = { ArrowUp: -1, ArrowDown: 1 }[event.key]
    if (!step || !(index + step in items)) return
    event.preventDefault()
    onChanged(index + step)
  }
  return (
    <div
      ref={wheel}
      role="spinbutton"
      tabIndex={0}
      aria-label={label}
      aria-valuenow={index}
      aria-valuetext={items[index]}
      className="h-280 grow basis-0 snap-y snap-mandatory overflow-y-auto py-120 text-center outline-none [mask:linear-gradient(transparent,#000_45%,#000_55%,transparent)] focus-visible:font-semibold"
      onKeyDown={onKeyDown}
      onScroll={() => {
        const next = Math.round(wheel.current!.scrollTop / rowHeight())
        if (next === middle.current || !(next in items)) return
        middle.current = next
        onChanged(next)
      }}
    >
      {items.map((item, i) => (
        <button key={item} tabIndex={-1} className="block h-40 w-full snap-center truncate" onClick={() => turn(i)}>
          {item}
        </button>
      ))}
    </div>
  )
}
