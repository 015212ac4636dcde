import { formatString, inMilliseconds } from '#/extension/ex_date'
import { DigitalCurrency } from '#/model/common/digital_currency'
import type { TransferAccountsModel } from '#/model/im/system_msg'
import { router } from '#/router/app_router'
import { MeWalletDetailsPageRoute, TransferResultPageRoute } from '#/router/routes'
import { authenticationUIDProvider } from '#/services/state_manager/authentication_state'
import { useWatch } from '#/state/use_state_object'
import { readTime } from '#/utils/time'
import { tr } from '#/utils/translate'
import { VomoCurrencyIcon } from '#/widgets/vomo_currency_icon'
import { type CardProps, ThingCard } from './card'
import { receivedTransferProvider } from './received_transfer'

/**
 * A card about a transfer between two users. The receiver sees whether their own bill contains the transfer. If so, a
 * tap opens its details, otherwise the bill.
 */
export function TransferAccountsMsgWidget({ payload, message }: CardProps<TransferAccountsModel>) {
  const { uid, digitalCurrency, num, remark, operationTimestamp } = payload
  const { msgID, isSelf, sender, timestamp } = message
  const line = useWatch(
    isSelf ? undefined : receivedTransferProvider(msgID, sender, digitalCurrency, num, inMilliseconds(timestamp)),
  )?.value
  const openResult = () =>
    router.push(
      TransferResultPageRoute({
        targetUID: `${line ? authenticationUIDProvider().value : uid}`,
        isGoldenTicket: digitalCurrency === DigitalCurrency.goldTickets,
        amount: num,
        operatingTime: formatString(line ? readTime(line.createTime) : operationTimestamp, 'yyyy-MM-dd HH:mm:ss.SSS'),
        remark,
        showGoWallet: isSelf ? undefined : true,
      }),
    )
  const isDone = isSelf || line
  return (
    <ThingCard
      picture={<VomoCurrencyIcon size={56} currency={digitalCurrency} />}
      hint={tr(isDone ? 'Arrived in wallet' : line === null ? 'Not in your wallet' : 'To check')}
      onTap={() =>
        void (isDone ? openResult() : router.push(MeWalletDetailsPageRoute({ currencyType: digitalCurrency })))
      }
    >
      <span className={`sp-16 ${line === null ? 'text-black/55 line-through' : 'text-[#b34f00]'}`}>{num}</span>
      {remark && (
        <span dir="auto" className="truncate font-normal sp-12">
          {remark}
        </span>
      )}
    </ThingCard>
  )
}
