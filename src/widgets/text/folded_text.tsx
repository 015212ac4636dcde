import { type ReactNode, useEffect, useRef, useState } from 'react'
import { overlay } from '#/overlay/overlay'
import { tr } from '#/utils/translate'

/**
 * True for a single line of up to 100 characters that doesn't start with HTML. Such a text never needs to be cut off.
 */
const isShort = (text: string) => /^(?!<).{0,100}$/.test(text)

interface Props {
  /** The message as plain text or HTML. It isn't shown, but only used to find out whether the message is short. */
  text: string
  /** Class for the height at which the message is cut off. */
  height?: 'max-h-200' | 'max-h-400'
  /** Element that shows the message. If it is too tall, it is cut off. */
  children: ReactNode
}

/**
 * Message of a user in a chat. If it is too tall, it is cut off, so that it doesn't push away the messages of others. A
 * button then opens the whole message in a sheet.
 */
export const FoldedText = ({ text, ...props }: Props) => (isShort(text) ? props.children : <Folded {...props} />)

function Folded({ height = 'max-h-200', children }: Omit<Props, 'text'>) {
  const inner = useRef<HTMLDivElement>(null)
  const [isCut, setIsCut] = useState(false)
  useEffect(() => {
    const { current } = inner
    const observer = new ResizeObserver(() => setIsCut(current!.offsetHeight > current!.parentElement!.offsetHeight))
    observer.observe(current!)
    return () => observer.disconnect()
  }, [])
  const showAll = () =>
    overlay.show(
      <div className="max-h-[60cqh] w-full overflow-y-auto rounded-t-w-24 bg-page p-16 pb-safe text-white/90 sp-14">
        {children}
      </div>,
      { alignment: 'bottom' },
    )
  return (
    <>
      <div className={`overflow-clip ${height}`}>
        <div ref={inner}>{children}</div>
      </div>
      {isCut && (
        <button className="reach self-start pt-4 text-gold" onClick={() => void showAll()}>
          {tr('See more')}
        </button>
      )}
    </>
  )
}
