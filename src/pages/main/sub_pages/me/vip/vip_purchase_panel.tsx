import { useState } from 'react'
import { formatNumberToThousands } from '#/extension/ex_int'
import type { VipGradesModel, VipInfoModel } from '#/model/me/vip'
import { showWelcome } from '#/pages/main/sub_pages/me/aristocracy/show_welcome'
import { VomoSendFriendDialog } from '#/pages/main/sub_pages/me/wallet/vomo_send_friend_dialog'
import { tr, trWith } from '#/utils/translate'
import { AssetGenImage } from '#/widgets/asset_gen_image'
import { VomoGoldButton } from '#/widgets/buttons/vomo_gold_button'
import { VomoMessagePopUp } from '#/widgets/dialogs/vomo_message_popup'
import { vipInfoProvider } from './vip_info'

async function activate(vip: VipInfoModel, grade: VipGradesModel): Promise<void> {
  const isSure = await VomoMessagePopUp.show(tr('Please Confirm'), 'row', {
    confirmTitle: tr('Confirm'),
    messageWidget: trWith(
      'You will spend {} gold coins to activate {} for {} days.',
      <b className="text-[#c35f00]">{formatNumberToThousands(grade.price)}</b>,
      <b className="text-[#c35f00]">VIP</b>,
      grade.day,
    ),
    attachWidget: <p className="text-black/60 sp-12">{tr('Experience points increase, VIP can be upgraded')}</p>,
  })
  if (isSure) await vipInfoProvider().buyVip(grade, null, () => welcome(vip))
}

function welcome({ vipInfos, userVipInfo }: VipInfoModel): void {
  const own = Math.max(1, userVipInfo?.level ?? 0)
  const { animationUrl = '' } = vipInfos.find(({ level }) => level === own) ?? {}
  void showWelcome({
    film: animationUrl,
    canSkip: true,
    children: (
      <p className="absolute inset-x-0 top-3/5 text-center font-black text-gold italic tracking-[1.3px] sp-18">
        {tr('Your Excellency,')}
        <br />
        {tr('Enjoy Your VIP')}
      </p>
    ),
  })
}

function send(grade: VipGradesModel): void {
  const latest = () => vipInfoProvider().value?.grades.find(({ id }) => id === grade.id) ?? grade
  void VomoSendFriendDialog.show({
    title: tr('Send to friends'),
    source: vipInfoProvider(),
    async send({ uid }) {
      const { price } = latest()
      await vipInfoProvider().buyVip(latest(), uid)
      return latest().price === price // closes the dialog, unless the price has changed
    },
    notice: () => (
      <p className="flex items-center justify-between px-4 sp-14">
        VIP
        <Offer grade={latest()} />
      </p>
    ),
  })
}

/** Panel where the user buys VIP days, for themselves or as a present. */
export function VipPurchasePanel({ vip }: { vip: VipInfoModel }) {
  const [chosen, choose] = useState(0)
  const grade = vip.grades.find(({ id }) => id === chosen) ?? vip.grades[0]
  if (!grade) return null
  return (
    <footer className="relative flex shrink-0 flex-col gap-16 rounded-t-w-24 bg-[#2a1b10] px-16 pt-16 pb-[calc(16*var(--w)+env(safe-area-inset-bottom))]">
      <div role="radiogroup" className="grid grid-cols-3 gap-8">
        {vip.grades.map((option) => (
          <button
            key={option.id}
            role="radio"
            aria-checked={option === grade}
            className="flex h-60 flex-col items-center justify-center rounded-w-12 border border-[#fff2cd]/40 text-[#ffe2b8] aria-checked:border-transparent aria-checked:bg-golden aria-checked:text-on-gold"
            onClick={() => choose(option.id)}
          >
            <Offer grade={option} />
          </button>
        ))}
      </div>
      <div className="flex gap-12">
        <button
          className="h-48 shrink-0 rounded-full border border-gold px-24 font-semibold text-gold-light sp-16"
          onClick={() => send(grade)}
        >
          {tr('send')}
        </button>
        <VomoGoldButton className="min-w-0 grow" onClick={() => activate(vip, grade)}>
          {tr('Activate Now')}
        </VomoGoldButton>
      </div>
    </footer>
  )
}

/** Price of a product in coins, and the number of VIP days that it contains. */
const Offer = ({ grade: { price, day } }: { grade: VipGradesModel }) => (
  <>
    <span className="flex items-center gap-4 font-bold sp-16">
      <AssetGenImage src="assets/images/coins_gold_icon.webp" className="size-18" />
      <bdi>{formatNumberToThousands(price)}</bdi>
    </span>
    <span className="sp-12">/ {tr('{} days', day)}</span>
  </>
)
