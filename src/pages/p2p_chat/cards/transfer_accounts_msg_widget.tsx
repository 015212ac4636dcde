import { formatString } from '#/extension/ex_date'
import { DigitalCurrency } from '#/model/common/digital_currency'
import type { TransferAccountsModel } from '#/model/im/system_msg'
import { router } from '#/router/app_router'
import { TransferResultPageRoute } from '#/router/routes'
import { tr } from '#/utils/translate'
import { VomoCurrencyIcon } from '#/widgets/vomo_currency_icon'
import { type CardProps, ThingCard } from './card'

export function TransferAccountsMsgWidget({ payload, message }: CardProps<TransferAccountsModel>) {
  const { uid, digitalCurrency, num, remark, operationTimestamp } = payload
  const openResult = () =>
    router.push(
      TransferResultPageRoute({
        targetUID: `${uid}`,
        isGoldenTicket: digitalCurrency === DigitalCurrency.goldTickets,
        amount: num,
        operatingTime: formatString(operationTimestamp, 'yyyy-MM-dd HH:mm:ss.SSS'),
        remark,
        showGoWallet: message.isSelf ? undefined : true,
      }),
    )
  return (
    <ThingCard
      picture={<VomoCurrencyIcon size={56} currency={digitalCurrency} />}
      hint={tr('Arrived in wallet')}
      onTap={() => void openResult()}
    >
      <span className="text-[#e86a00] sp-16">{num}</span>
      {remark && (
        <span dir="auto" className="truncate font-normal sp-12">
          {remark}
        </span>
      )}
    </ThingCard>
  )
}
