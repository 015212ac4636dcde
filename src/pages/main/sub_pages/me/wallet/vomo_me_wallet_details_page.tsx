import { formatTimeString } from '#/extension/ex_date'
import { formatNumberToThousands, formatShortUSD } from '#/extension/ex_int'
import { DigitalCurrency } from '#/model/common/digital_currency'
import type { UserPurseListItemModel } from '#/model/me/purse'
import { tr } from '#/utils/translate'
import { VomoIconButton } from '#/widgets/buttons/vomo_icon_button'
import { VomoListView } from '#/widgets/list_view/vomo_list_view'
import { VomoNoMoreInformationWidget } from '#/widgets/list_view/vomo_no_more_information_widget'
import { VomoNetworkImage } from '#/widgets/network_image'
import { VomoCommonBGView } from '#/widgets/vomo_common_bg_view'
import { VomoCurrencyIcon } from '#/widgets/vomo_currency_icon'
import { VomoSimpleAppBar } from '#/widgets/vomo_simple_app_bar'
import { myWalletDetailListProvider } from './my_wallet_detail_list'

/** Page with all changes to the balance of a currency. */
export function VomoMeWalletDetailsPage({ currencyType }: { currencyType: number }) {
  const lines = myWalletDetailListProvider(currencyType)
  return (
    <VomoCommonBGView>
      <VomoSimpleAppBar titleStr={tr('Details')} />
      <VomoListView list={lines} end={<VomoNoMoreInformationWidget />}>
        {(line) => <Line line={line} currency={currencyType} onToggle={() => lines.toggle(line)} />}
      </VomoListView>
    </VomoCommonBGView>
  )
}

/** Formats an amount of a currency. An `amount` of dollars is in cents. */
const amountOf = (amount: number, currency: number) =>
  currency === DigitalCurrency.dollars
    ? formatShortUSD(amount)
    : `${amount < 0 ? '-' : ''}${formatNumberToThousands(Math.abs(amount))}`

interface LineProps {
  line: UserPurseListItemModel
  currency: number
  onToggle: () => void
}

function Line({ line, currency, onToggle }: LineProps) {
  const { billDetailStr, targetUid, createTime, amount, errorRemark, succeedPic, isOpen } = line
  return (
    <div className="mx-16 border-white/10 border-b py-14">
      <div className="flex items-center gap-16">
        <div className="flex min-w-0 grow flex-col items-start gap-4 text-white/60 sp-12">
          <p dir="auto" className="font-semibold text-white sp-14">
            {billDetailStr}
          </p>
          {!!targetUid && <bdi>{targetUid}</bdi>}
          <bdi>{formatTimeString(createTime) || createTime}</bdi>
        </div>
        <div className="flex flex-col items-end gap-8">
          <span className="flex items-center gap-4 font-bold text-gold sp-16">
            <bdi>{amountOf(amount ?? 0, currency)}</bdi>
            <VomoCurrencyIcon currency={currency} size={20} />
          </span>
          {(errorRemark || succeedPic) && (
            <VomoIconButton
              icon={`assets/images/ic_outline_uparrow_${isOpen ? 'top' : 'down'}.webp`}
              label={tr('Details')}
              aria-expanded={!!isOpen}
              className="size-16"
              onClick={onToggle}
            />
          )}
        </div>
      </div>
      {isOpen && errorRemark && (
        <p dir="auto" className="wrap-anywhere mt-12 rounded-w-8 bg-white/10 p-12 text-white/60 sp-12">
          {errorRemark}
        </p>
      )}
      {isOpen && succeedPic && (
        <div className="mt-12 grid grid-cols-4 gap-8">
          {succeedPic.split(',').map((picture) => (
            <VomoNetworkImage key={picture} src={picture} className="aspect-square rounded-w-8" />
          ))}
        </div>
      )}
    </div>
  )
}
