import { type ReactNode, useState } from 'react'
import { UNKNOWN } from '#/extension/ex_int'
import type { Content } from '#/model/room/lucky'
import type { Close } from '#/overlay/overlay'
import { meWallerDataProvider } from '#/services/payment/me_waller_data'
import { sendLuckyBag } from '#/services/room_manager/lucky_bag/send_lucky_bag'
import { useWatch } from '#/state/use_state_object'
import { tr } from '#/utils/translate'
import { AssetGenImage } from '#/widgets/asset_gen_image'
import { VomoPictureButton } from '#/widgets/buttons/vomo_picture_button'
import { VomoRechargeCoinsAlter } from '#/widgets/gift_panel/vomo_recharge_coins_alter'
import { showIntroductionOnce } from './lucky_bag_introduction'

interface Props {
  roomId: string
  /** 0 for a lucky bag in this room only, 1 for one that is announced in all rooms. */
  mode: number
  /** The values that the server offers to choose from. */
  content: Content
  close: Close<void>
}

const pictures = [
  'assets/images/ic_lucky_bag_gold1.webp',
  'assets/images/ic_lucky_bag_gold2.webp',
  'assets/images/ic_lucky_bag_gold3.webp',
  'assets/images/ic_lucky_bag_gold4.webp',
] as const

/**
 * The form for sending a lucky bag. If the server no longer offers a chosen value, the first offered one is selected.
 */
export function LuckyBagEditor({ roomId, mode, content: { configuration, countdown: countdowns }, close }: Props) {
  const [gold, setGold] = useState<number>()
  const [recipientsIndex, setRecipientsIndex] = useState(0)
  const [time, setTime] = useState<number>()
  const [isSending, setSending] = useState(false)

  const tier = configuration.find(({ goldQuantiry }) => goldQuantiry === gold) ?? configuration[0]
  const numberOfRecipients = tier?.numberOfRecipients[recipientsIndex] ?? tier?.numberOfRecipients[0]
  const countdown = countdowns.find((seconds) => seconds === time) ?? countdowns[0]
  if (!tier || !numberOfRecipients || !countdown) return null

  const submit = async () => {
    if (isSending) return
    setSending(true)
    if (await showIntroductionOnce()) {
      const bag = { roomId, type: mode, gold: tier.goldQuantiry, numberOfRecipients, countdown }
      if (await sendLuckyBag(bag)) close()
    }
    setSending(false)
  }
  return (
    <div className="flex min-h-0 grow flex-col gap-12 overflow-y-auto p-16">
      <Choice title={tr('Number of Coins')}>
        {configuration.map(({ goldQuantiry }, i) => (
          <Cell key={goldQuantiry} isChosen={goldQuantiry === tier.goldQuantiry} onTap={() => setGold(goldQuantiry)}>
            <AssetGenImage src={pictures[Math.min(i, 3)]!} className="mx-auto mt-10 size-56" />
            <span className="my-6 block font-semibold">{goldQuantiry}</span>
          </Cell>
        ))}
      </Choice>
      <Choice title={tr('Number of Recipients')}>
        {tier.numberOfRecipients.map((count, i) => (
          <Cell key={count} isChosen={count === numberOfRecipients} onTap={() => setRecipientsIndex(i)}>
            {count}
          </Cell>
        ))}
      </Choice>
      <Choice title={tr('Countdown')}>
        {countdowns.map((seconds) => (
          <Cell key={seconds} isChosen={seconds === countdown} onTap={() => setTime(seconds)}>
            {tr('{} min', Math.trunc(seconds / 60))}
          </Cell>
        ))}
      </Choice>
      <Balance />
      <VomoPictureButton
        picture="assets/images/btn_lucky_bag_send.webp"
        aria-busy={isSending}
        className="mx-auto h-48 w-220 text-[#6e1f0c] sp-16"
        onClick={submit}
      >
        {tr('Send')}
      </VomoPictureButton>
    </div>
  )
}

const Choice = ({ title, children }: { title: string; children: ReactNode }) => (
  <section role="group" aria-label={title}>
    <h3 className="mb-8 text-white/80 sp-14">{title}</h3>
    <div className="grid grid-cols-4 gap-8">{children}</div>
  </section>
)

const Cell = ({ isChosen, onTap, children }: { isChosen: boolean; onTap: () => void; children: ReactNode }) => (
  <button
    aria-pressed={isChosen}
    className="min-h-36 rounded-w-12 border border-white/10 bg-white/10 sp-12 aria-pressed:border-gold aria-pressed:bg-gold/30 aria-pressed:font-semibold aria-pressed:text-gold-light"
    onClick={onTap}
  >
    {children}
  </button>
)

/** Shows how many coins the user has. A tap opens the dialog to buy more. */
function Balance() {
  const { value: purse } = useWatch(meWallerDataProvider())
  return (
    <button
      className="reach mt-auto flex shrink-0 items-center justify-center gap-6 sp-14"
      onClick={() => void VomoRechargeCoinsAlter.show()}
    >
      <AssetGenImage src="assets/images/ic_others_coin.webp" className="size-18" />
      <b className="font-semibold">{purse?.coin ?? UNKNOWN}</b>
      <span className="ms-8 text-gold">{tr('Recharge')}</span>
      <AssetGenImage src="assets/images/ic_outline_morearrow.webp" matchTextDirection className="size-14" />
    </button>
  )
}
