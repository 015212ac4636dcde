import { useDraft } from '#/services/state_manager/use_draft'
import { tr } from '#/utils/translate'
import { VomoIconButton } from '#/widgets/buttons/vomo_icon_button'
import { VomoSendButton } from '#/widgets/buttons/vomo_send_button'
import { RichTextInput } from '#/widgets/text/rich_text_input'
import { mayWriteTo } from './do_not_disturb'
import { P2PChatBottomSheetMoreFunctionPanel } from './p2p_chat_more_function_panel'
import { p2PChatNewMsgListProvider } from './p2p_chat_new_msg_list'

const hasMouse = () => matchMedia('(hover: hover)').matches

interface Props {
  targetUID: string
  isPanelOpen: boolean
  /** Opens or closes the panel below the input field. Also closes the phone's keyboard. */
  setPanelOpen: (isOpen: boolean) => void
}

/** The input field of a private chat, and the button for the panel with pictures and other content. */
export function P2PChatBottomSheet({ targetUID, isPanelOpen, setPanelOpen }: Props) {
  const [text, setText] = useDraft(`chat ${targetUID}`, '')

  const send = async () => {
    if (!text.trim()) return
    if (!(await mayWriteTo(Number(targetUID)))) return
    void p2PChatNewMsgListProvider(targetUID).sendTextMessage(text.trim())
    setText(undefined)
  }

  return (
    <footer className="shrink-0 border-white/10 border-t-[0.5px] pb-safe">
      <div className="flex items-end px-16 py-8">
        <div className="min-w-0 grow rounded-w-12 bg-white/10 p-12">
          <RichTextInput
            value={text}
            onChanged={setText}
            onEnter={hasMouse() ? send : undefined} // on phones, the enter key adds a line
            maxLength={1000}
            placeholder={tr('Write a message')}
            aria-label={tr('Write a message')}
            className="max-h-[3lh] sp-14 [&_textarea]:placeholder:text-white/60"
          />
        </div>
        {text.trim() ? (
          <VomoSendButton onClick={send} />
        ) : (
          <VomoIconButton
            icon={
              isPanelOpen
                ? 'assets/images/ic_outline_moremessagetype_close.webp'
                : 'assets/images/ic_outline_moremessagetype.webp'
            }
            label={isPanelOpen ? tr('Close') : tr('More')}
            className="ms-16 mb-8 size-28"
            isTinted
            onClick={({ detail }) => detail < 2 && setPanelOpen(!isPanelOpen)} // not for a double tap on "Send"
          />
        )}
      </div>
      {isPanelOpen && <P2PChatBottomSheetMoreFunctionPanel targetUID={targetUID} close={() => setPanelOpen(false)} />}
    </footer>
  )
}
