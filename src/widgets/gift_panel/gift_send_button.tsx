import { useRef, useState } from 'react'
import { GiftModel } from '#/model/gift/gift'
import { useWatch } from '#/state/use_state_object'
import { tr } from '#/utils/translate'
import { AssetGenImage } from '#/widgets/asset_gen_image'
import { chooseAbove } from '#/widgets/dialogs/choose_above'
import { giftSendCountProvider, selectedGiftProvider } from './choice/selected_gift'
import { giftSendingProvider } from './gift_sending'
import { VomoGiftCountInputWidget } from './vomo_gift_count_input_widget'

interface Props {
  roomId: string
  uid: number | undefined
  close: () => void
}

/** Button that sends the selected gift, with a menu for the number of gifts. */
export function GiftSendButton({ roomId, uid, close }: Props) {
  const sending = giftSendingProvider(roomId, uid)
  const isSending = useWatch(sending)
  const number = giftSendCountProvider(roomId)
  const count = useWatch(number)
  const [ownCount, setOwnCount] = useState(0)
  const pill = useRef<HTMLDivElement>(null)

  const chooseCount = async () => {
    const { counts } = selectedGiftProvider(roomId).state ?? GiftModel.dressUp
    const chosen = await chooseAbove<number | 'other'>(
      pill.current,
      [['other', tr('Other')], ...counts.map((count) => [count, count] as const)],
      { label: tr('Gifts') },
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
