import { useLayoutEffect, useRef, useState } from 'react'
import { overlay } from '#/overlay/overlay'
import { SpUtil } from '#/utils/sp_util'
import { tr } from '#/utils/translate'

const marks = [
  { target: 'roomInfo', text: 'Edit Room Information', place: 'below', align: 'text-start' },
  { target: 'roomMore', text: 'Fun games', place: 'before', align: 'text-end' },
  { target: 'seat', text: 'click here to chat', place: 'below', align: 'text-center' },
] as const

const find = (target: string) => document.querySelector(`[data-mark=${target}]`)

/**
 * Starts the tutorial. It highlights the elements with `data-mark="roomInfo"`, "roomMore" and "seat" one after the
 * other. Once the user has finished or skipped it, it never starts again.
 */
export const VomoTutorialMarkUtils = {
  showTutorial: () =>
    overlay.show((close) => <Tour close={close} />, {
      maskColor: 'transparent',
      clickMaskDismiss: false,
      animation: 'fade',
      onDismiss: (byUser) => byUser && void SpUtil.setBool('is_first_enter_room', true),
    }),
}

function Tour({ close }: { close: () => void }) {
  const [step, setStep] = useState(() => marks.findIndex(({ target }) => find(target)))
  const [light, setLight] = useState({ x: 0, y: 0, radius: 0, fromEnd: 0 })
  const box = useRef<HTMLDivElement>(null)
  const mark = marks[step]

  useLayoutEffect(() => {
    const target = mark && find(mark.target)
    if (!target) return close()
    const screen = box.current!.getBoundingClientRect()
    const { left, top, width, height } = target.getBoundingClientRect()
    const [x, y, radius] = [
      left + width / 2 - screen.left,
      top + height / 2 - screen.top,
      Math.max(width, height) / 2 + 10,
    ]
    const isRightToLeft = getComputedStyle(target).direction === 'rtl'
    setLight({ x, y, radius, fromEnd: (isRightToLeft ? x : screen.width - x) + radius })
  }, [mark, close])

  const next = () => {
    const following = marks.findIndex(({ target }, i) => i > step && find(target))
    if (following < 0) close()
    else setStep(following)
  }
  const { x, y, radius, fromEnd } = light
  return (
    <div ref={box} className="relative size-full text-white sp-18">
      <button
        aria-label={mark && tr(mark.text)}
        className="absolute inset-0 size-full bg-black/60 backdrop-blur-[8px]"
        style={{ maskImage: `radial-gradient(circle at ${x}px ${y}px, transparent ${radius}px, #000 ${radius + 1}px)` }}
        onClick={next}
      />
      <p
        className={`pointer-events-none absolute ${mark?.align}`}
        style={
          mark?.place === 'before'
            ? { top: y, insetInlineEnd: fromEnd + 20, translate: '0 -50%' }
            : { top: y + radius + 20, insetInline: 20 }
        }
      >
        {mark && tr(mark.text)}
      </p>
      <button className="absolute start-24 bottom-24 p-8 font-semibold" onClick={close}>
        {tr('SKIP')}
      </button>
    </div>
  )
}
