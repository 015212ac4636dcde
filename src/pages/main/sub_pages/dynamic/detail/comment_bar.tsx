import { type KeyboardEvent, useRef } from 'react'
import { act } from '#/services/actions'
import { useDraft } from '#/services/state_manager/use_draft'
import { type Text, tr } from '#/utils/translate'
import { VomoIconButton } from '#/widgets/buttons/vomo_icon_button'

interface Props {
  /** Id of the post. */
  id: number
  hint: Text
  /** Publishes the comment, and resolves to true if that was done. Otherwise the text stays in the field. */
  onSend: (text: string) => Promise<boolean>
}

/** Input for a comment on a post. A text that wasn't sent is kept as a draft. */
export function CommentBar({ id, hint, onSend }: Props) {
  const [text, setText] = useDraft(`comment ${id}`, '')
  const field = useRef<HTMLInputElement>(null)
  const send = async () => {
    if (!(await act(`comment ${id}`, [text], onSend))) return
    setText(undefined)
    field.current?.blur()
  }
  const sendOnEnter = ({ key, nativeEvent }: KeyboardEvent) => {
    if (key === 'Enter' && !nativeEvent.isComposing) void send()
  }
  return (
    <footer className="flex shrink-0 items-center gap-12 bg-[#1c120c] px-16 pt-12 pb-[calc(16*var(--w)+env(safe-area-inset-bottom))]">
      <input
        ref={field}
        dir="auto"
        value={text}
        placeholder={tr(hint)}
        enterKeyHint="send"
        maxLength={500}
        className="h-44 min-w-0 grow rounded-full bg-white/10 px-16 text-white sp-14 placeholder:text-white/60"
        onChange={({ target }) => setText(target.value)}
        onKeyDown={sendOnEnter}
      />
      <VomoIconButton
        icon="assets/images/btn_send.webp"
        label={tr('Send')}
        className="w-45"
        matchTextDirection
        // Keeps the focus in the field, so that the keyboard stays open until the comment is posted.
        onMouseDown={(event) => event.preventDefault()}
        onClick={send}
      />
    </footer>
  )
}
