import { DigitalCurrency } from '#/model/common/digital_currency'
import type { BaseUserInfo } from '#/model/me/base_user_info'
import type { TransferResultModel } from '#/model/me/recharge'
import { TicketsToCoins } from '#/pages/main/sub_pages/me/wallet/tickets_to_coins'
import { router } from '#/router/app_router'
import { TransferResultPageRoute } from '#/router/routes'
import { meWalletProportionProvider } from '#/services/payment/me_wallet_proportion'
import { wallerGoldenDataProvider } from '#/services/payment/waller_golden_data'
import { useWatch } from '#/state/use_state_object'
import { tr } from '#/utils/translate'
import { VomoMessagePopUp } from '#/widgets/dialogs/vomo_message_popup'
import { VomoAvatarWidget } from '#/widgets/user/vomo_avatar'

interface Order {
  user: BaseUserInfo
  tickets: number
  /** True if the receiver gets gold tickets. Otherwise, they are converted to coins. */
  isGoldenTicket: boolean
  remark: string
}

const rate = () => meWalletProportionProvider(DigitalCurrency.goldTickets)

/** Shows the amount and the receiver of a transfer, and sends exactly that if the user confirms. */
export function confirmTransfer({ user, tickets, isGoldenTicket, remark }: Order): void {
  void VomoMessagePopUp.show(tr('Transfer Tips'), 'row', {
    confirmTitle: tr('Confirm'),
    messageWidget: (
      <p className="flex flex-wrap items-center justify-center gap-4">
        {tr('Are you sure to transfer')}
        <Amount tickets={tickets} isGoldenTicket={isGoldenTicket} />
        {tr('To this user?')}
      </p>
    ),
    attachWidget: (
      <div className="flex h-64 items-center gap-12 rounded-w-12 border border-black/10 px-12 text-start">
        <VomoAvatarWidget avatar={user.avatar} gender={user.gender} size={40} />
        <div className="min-w-0">
          <p dir="auto" className="truncate font-medium text-black/90 sp-12">
            {user.nick}
          </p>
          <p className="text-black/60 sp-10">{tr('ID: {}', user.userNo ?? '')}</p>
        </div>
      </div>
    ),
    async onConfirmPressed(close) {
      const account = wallerGoldenDataProvider()
      const gift = { targetUid: user.uid, goldenTicketNum: tickets, remark }
      const show = ({ num: amount, operationTime: operatingTime }: TransferResultModel) =>
        router.replace(
          TransferResultPageRoute({ targetUID: `${user.uid}`, isGoldenTicket, amount, operatingTime, remark }),
        )
      const coinsEach = rate().value?.current ?? 0
      if (await (isGoldenTicket ? account.dealerTransfer(gift, show) : account.goldenToCoin(gift, coinsEach, show)))
        close(true)
    },
  })
}

function Amount({ tickets, isGoldenTicket }: Pick<Order, 'tickets' | 'isGoldenTicket'>) {
  const coinsEach = useWatch(rate()).value?.current
  return <TicketsToCoins tickets={tickets} rate={isGoldenTicket ? null : coinsEach} className="text-[#c85a00]" />
}
