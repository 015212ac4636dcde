import { useRef, useState } from 'react'
import { GiftModel } from '../../model/gift/gift'
import { overlay } from '../../overlay/overlay'
import { giftSendCountProvider, selectedGiftProvider } from '../../services/room_manager/gift_panel/selected_gift'
import { useWatch } from '../../state/use_state_object'
import { tr } from '../../utils/translate'
import { AssetGenImage } from '../asset_gen_image'
import { giftSendingProvider } from './gift_sending'
import { VomoGiftCountInputWidget } from './vomo_gift_count_input_widget'

interface Props {
  roomId: string
  uid: number | undefined
  close: () => void
}

/** How many, and off they go. */
export function GiftSendButton({ roomId, uid, close }: Props) {
  const sending = giftSendingProvider(roomId, uid)
  const isSending = useWatch(sending)
  const number = giftSendCountProvider(roomId)
  const count = useWatch(number)
  const [ownCount, setOwnCount] = useState(0)
  const pill = useRef<HTMLDivElement>(null)

  const chooseCount = async () => {
    const { counts } = selectedGiftProvider(roomId).state ?? GiftModel.dressUp
    const chosen = await overlay.show<number | 'other'>(
      (close) => (
        <div className="my-8 flex max-h-[60cqh] w-120 flex-col overflow-y-auto rounded-w-12 border border-gold/40 bg-[#2b2b2e] text-white sp-14">
          {(['other', ...counts] as const).map((count) => (
            <button key={count} className="h-40 shrink-0 active:bg-white/10" onClick={() => close(count)}>
              {count === 'other' ? tr('Other') : count}
            </button>
          ))}
        </div>
      ),
      { target: pill.current, alignment: 'top-start', tag: 'gift_num', label: tr('Gifts') },
    )
    if (chosen !== 'other') return chosen && number.set(chosen)
    const typed = await VomoGiftCountInputWidget.show(ownCount)
    if (!typed) return
    setOwnCount(typed)
    number.set(typed)
  }
  return (
    <div ref={pill} className="flex h-32 overflow-clip rounded-full border border-gold">
      <button className="flex min-w-52 items-center justify-center gap-4 px-10 sp-14" onClick={chooseCount}>
        {count}
        <AssetGenImage src="assets/images/ic_outline_arrow_up_down.webp" className="size-12" />
      </button>
      <button
        aria-busy={isSending}
        className="min-w-62 whitespace-nowrap bg-golden px-8 font-semibold text-on-gold sp-14 aria-busy:animate-pulse"
        onClick={() => sending.send(close)}
      >
        {tr('send')}
      </button>
    </div>
  )
}
