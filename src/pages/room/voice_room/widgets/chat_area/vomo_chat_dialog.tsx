import { useLayoutEffect, useRef, useState } from 'react'
import type { BaseUserInfo } from '#/model/me/base_user_info'
import { overlay } from '#/overlay/overlay'
import { roomChatDraftProvider } from '#/services/room_manager/chat_area/room_msg'
import { roomScreenSilentProvider } from '#/services/room_manager/chat_area/room_screen_silent'
import { useWatch } from '#/state/use_state_object'
import { GlobalTextDecoration } from '#/utils/global_text_decoration'
import { tr } from '#/utils/translate'
import { VomoIconButton } from '#/widgets/buttons/vomo_icon_button'
import { VomoSendButton } from '#/widgets/buttons/vomo_send_button'
import { EmojiPicker } from '#/widgets/emoji_picker/emoji_picker'
import { tap } from '#/widgets/tap'
import { RichTextInput } from '#/widgets/text/rich_text_input'
import { showCenterToast } from '#/widgets/vomo_toast'
import { VomoChatArea } from './vomo_chat_area'

const LONGEST = 200
const toggleLook = 'size-28 text-black/60 active:opacity-60'
/** Minimum time between two messages of the user, in milliseconds. Before that, a toast asks them to wait. */
const PAUSE = 2000

interface Options {
  /** Opens the sheet with the picker for faces (animated emojis and small games) instead of the keyboard. */
  firstShowEmoji?: boolean
  /** The user to mention. Their name is put before the text. */
  targetUserInfo?: Pick<BaseUserInfo, 'nick' | 'uid'>
}

/**
 * The sheet in which the user writes messages to the room. If they are silenced, a toast tells them until when instead.
 */
export const VomoChatDialog = {
  show(roomId: string, options: Options = {}): void {
    const silence = roomScreenSilentProvider(roomId)
    if (silence.state) {
      silence.tell()
      return
    }
    const { targetUserInfo: target } = options
    const draft = roomChatDraftProvider(roomId)
    if (target) draft.state = `@${target.nick}${draft.state && ` ${draft.state}`}`
    void overlay.show((close) => <ChatSheet {...options} roomId={roomId} close={close} />, {
      tag: 'ChatDialog',
      label: tr('Chat'),
      alignment: 'bottom',
      maskColor: 'transparent',
      animation: 'fade',
      // Drops unsent text. If the server refuses a sent message later, its text is restored, and shown when the sheet
      // opens again.
      onDismiss: () => {
        draft.state = ''
      },
    })
  },
}

interface SheetProps extends Options {
  roomId: string
  close: () => void
}

function ChatSheet({ roomId, firstShowEmoji = false, targetUserInfo: target, close }: SheetProps) {
  const draft = roomChatDraftProvider(roomId)
  const text = useWatch(draft)
  const mention = target && `@${target.nick}`
  const hasText = text !== '' && text !== mention
  const [panel, setPanel] = useState<'faces' | 'more' | undefined>(firstShowEmoji ? 'faces' : undefined)
  const [isTyping, setIsTyping] = useState(!firstShowEmoji)
  const input = useRef<HTMLTextAreaElement>(null)
  const sent = useRef(Number.NEGATIVE_INFINITY)

  useLayoutEffect(() => {
    if (firstShowEmoji) return
    const { length } = input.current!.value
    const caret = GlobalTextDecoration.isRightToLeft ? 0 : length
    input.current!.focus()
    input.current!.setSelectionRange(caret, caret)
  }, [firstShowEmoji])

  const send = () => {
    if (performance.now() - sent.current < PAUSE) return showCenterToast(tr('Speak too fast, please wait a moment'))
    if (!text.trim()) return
    sent.current = performance.now()
    void draft.send(target)
  }
  const toggle = (wanted: 'faces' | 'more') => {
    if (panel !== wanted) return setPanel(wanted)
    setPanel(undefined)
    if (wanted === 'faces') input.current!.focus()
  }

  return (
    <div className="flex size-full flex-col bg-black/90 pt-safe text-white">
      {/* A tap above the sheet closes it. This isn't focusable, since keyboard users can press Escape. */}
      <div {...tap(close)} role="presentation" tabIndex={-1} className="min-h-0 grow">
        <div className="h-full w-[85%]">
          <VomoChatArea roomId={roomId} showClearButton={false} isReadOut />
        </div>
      </div>
      <div className={`shrink-0 bg-white text-black/90 ${panel && !isTyping ? '' : 'pb-safe'}`}>
        <div className="flex items-center px-16 py-8">
          <div className="relative min-w-0 grow rounded-w-12 bg-widget-background p-12">
            <RichTextInput
              ref={input}
              value={text}
              pattern={mention}
              maxLength={LONGEST}
              enterKeyHint="done"
              placeholder={tr('Write a message')}
              aria-label={tr('Write a message')}
              className="max-h-[3lh] [&_textarea]:placeholder:text-black/60 sp-14"
              onChanged={(text) => {
                draft.state = text
              }}
              onEnter={send}
              onFocus={() => {
                setIsTyping(true)
                if (panel === 'faces') setPanel(undefined)
              }}
              onBlur={() => setIsTyping(false)}
            />
            <p className="text-end text-black/60 leading-none sp-12">
              {text.length}/{LONGEST}
            </p>
          </div>
          {hasText ? (
            <VomoSendButton onClick={send} />
          ) : (
            <>
              <VomoIconButton
                className={`ms-16 ${toggleLook}`}
                isTinted
                label={panel === 'faces' ? tr('Keyboard') : tr('Faces')}
                icon={
                  panel === 'faces'
                    ? 'assets/images/ic_outline_keyboard.webp'
                    : 'assets/images/ic_outline_expression.webp'
                }
                onClick={() => toggle('faces')}
              />
              <VomoIconButton
                className={`ms-8 ${toggleLook}`}
                isTinted
                label={tr('More')}
                icon={
                  panel === 'more'
                    ? 'assets/images/ic_outline_moremessagetype_close.webp'
                    : 'assets/images/ic_outline_moremessagetype.webp'
                }
                onClick={() => toggle('more')}
              />
            </>
          )}
        </div>
        {panel === 'faces' && !isTyping && <EmojiPicker />}
        {panel === 'more' && !isTyping && <div className="h-257 pb-safe" />}
      </div>
    </div>
  )
}
