import { type FormEvent, useEffect, useRef, useState } from 'react'
import { type OpenDialog, overlay } from '#/overlay/overlay'
import { digitsIn } from '#/utils/text/digits_in'
import { tr } from '#/utils/translate'

const LONGEST = 4

/** Bar above the keyboard in which the user types the number of gifts. */
export const VomoGiftCountInputWidget = {
  /**
   * Resolves with a number from 1 to 9999, or with undefined if the user cancels. `count` is filled in first, unless it
   * is 0.
   */
  show: (count: number): OpenDialog<number> =>
    overlay.show<number>((close) => <CountBar first={count} close={close} />, {
      alignment: 'bottom',
      maskColor: 'transparent',
      label: tr('up to 9999'),
    }),
}

function CountBar({ first, close }: { first: number; close: (count: number) => void }) {
  const [text, setText] = useState(first ? `${first}` : '')
  const field = useRef<HTMLInputElement>(null)
  useEffect(() => field.current!.focus(), [])
  const submit = (event: FormEvent) => {
    event.preventDefault()
    if (Number(text)) close(Number(text))
  }
  return (
    <form className="flex h-60 w-full items-center gap-12 rounded-t-w-16 bg-white px-16" onSubmit={submit}>
      <input
        ref={field}
        inputMode="numeric"
        enterKeyHint="done"
        className="h-44 min-w-0 grow rounded-full bg-main-gray px-16 text-black sp-16"
        placeholder={tr('up to 9999')}
        value={text}
        onChange={({ target }) => setText(digitsIn(target.value, LONGEST))}
      />
      <button className="h-44 w-72 shrink-0 rounded-full bg-golden font-semibold text-on-gold sp-16">{tr('ok')}</button>
    </form>
  )
}
