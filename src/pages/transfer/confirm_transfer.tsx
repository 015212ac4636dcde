import type { BaseUserInfo } from '#/model/me/base_user_info'
import { TicketsToCoins } from '#/pages/main/sub_pages/me/wallet/tickets_to_coins'
import { router } from '#/router/app_router'
import { TransferResultPageRoute } from '#/router/routes'
import { wallerGoldenDataProvider } from '#/services/payment/waller_golden_data'
import { leftToRight, tr } from '#/utils/translate'
import { VomoMessagePopUp } from '#/widgets/dialogs/vomo_message_popup'
import { VomoAvatarWidget } from '#/widgets/user/vomo_avatar'

interface Order {
  user: BaseUserInfo
  tickets: number
  /** None where gold tickets arrive. */
  coinsEach: number | null
  remark: string
}

/** What the user sees here is what he gives, and to whom. */
export function confirmTransfer({ user, tickets, coinsEach, remark }: Order): void {
  const isGoldenTicket = coinsEach === null
  void VomoMessagePopUp.show(tr('Transfer Tips'), 'row', {
    confirmTitle: tr('Confirm'),
    messageWidget: (
      <p className="flex flex-wrap items-center justify-center gap-4">
        {tr('Are you sure to transfer')}
        <TicketsToCoins tickets={tickets} rate={coinsEach} className="text-[#c85a00]" />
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
          <p className="text-black/60 sp-10">{leftToRight(`ID: ${user.userNo ?? ''}`)}</p>
        </div>
      </div>
    ),
    async onConfirmPressed(close) {
      const account = wallerGoldenDataProvider()
      const gift = { targetUid: user.uid, goldenTicketNum: tickets, remark }
      const result = await (isGoldenTicket ? account.dealerTransfer(gift) : account.goldenToCoin(gift, coinsEach))
      if (!result) return
      close(true)
      const { num: amount, operationTime: operatingTime } = result
      void router.replace(
        TransferResultPageRoute({ targetUID: `${user.uid}`, isGoldenTicket, amount, operatingTime, remark }),
      )
    },
  })
}
