import { type ChangeEvent, type FormEvent, useRef, useState } from 'react'
import { charactersOf, cutText } from '#/utils/text/characters_of'
import { tr } from '#/utils/translate'

interface Props {
  hint: string
  initial: string | null
  /** Called with the new text, or without one if the user cancels. */
  close: (text?: string) => void
}

/**
 * Returns the text of a field after an edit. If that is too long, it is cut to `limit` characters. But if the field was
 * full before, the old text stays.
 */
export function limitText(before: string, after: string, limit: number): string {
  if (charactersOf(after).length <= limit) return after
  return charactersOf(before).length >= limit ? before : cutText(after, limit)
}

function useLimited({ initial, close }: Props, limit: number) {
  const [text, setText] = useState(initial ?? '')
  const taken = useRef(text)
  const take = (next: string) => {
    taken.current = limitText(taken.current, next, limit)
    setText(taken.current)
  }
  return {
    submit(event: FormEvent) {
      event.preventDefault()
      close(text)
    },
    count: `${charactersOf(text).length}/${limit}`,
    field: {
      value: text,
      dir: 'auto',
      autoFocus: true,
      // While the user composes a character with an input method, the text may be longer than the limit.
      onChange: ({ target, nativeEvent }: ChangeEvent<HTMLInputElement | HTMLTextAreaElement>) =>
        (nativeEvent as InputEvent).isComposing ? setText(target.value) : take(target.value),
      onCompositionEnd: ({ currentTarget }: { currentTarget: HTMLInputElement | HTMLTextAreaElement }) =>
        take(currentTarget.value),
    },
  }
}

/** Form for a nickname of up to 20 characters. */
export function EditOneLineInputWidget(props: Props) {
  const { hint, close } = props
  const { submit, count, field } = useLimited(props, 20)
  return (
    <form className="flex flex-col gap-24 px-16 pt-16" onSubmit={submit}>
      <div className="flex h-43 items-center gap-8 rounded-full bg-white/10 px-16">
        <input {...field} aria-label={hint} placeholder={hint} className="min-w-0 grow placeholder:text-white/60" />
        <bdi className="text-white/60 sp-12">{count}</bdi>
      </div>
      <Buttons onCancel={() => close()} />
    </form>
  )
}

/** Form for a bio of up to 50 characters. */
export function EditMoreLineInputWidget(props: Props) {
  const { hint, close } = props
  const { submit, count, field } = useLimited(props, 50)
  return (
    <form className="flex flex-col gap-16 px-16 pt-16" onSubmit={submit}>
      <div className="flex h-120 flex-col rounded-w-12 bg-white/10 px-16 py-12">
        <textarea
          {...field}
          aria-label={hint}
          placeholder={hint}
          className="min-h-0 grow resize-none placeholder:text-white/60"
        />
        <bdi className="self-end text-white/60 sp-12">{count}</bdi>
      </div>
      <Buttons onCancel={() => close()} />
    </form>
  )
}

const Buttons = ({ onCancel }: { onCancel: () => void }) => (
  <div className="flex h-48 gap-16 font-semibold sp-14 *:grow *:basis-0 *:rounded-full">
    <button type="button" className="bg-white/10" onClick={onCancel}>
      {tr('Cancel')}
    </button>
    <button className="bg-golden text-on-gold">{tr('Confirm')}</button>
  </div>
)
