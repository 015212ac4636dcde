import { envProvider } from '#/config/env'
import { formatUTC3String } from '#/extension/ex_date'
import { formatNumberToThousands } from '#/extension/ex_int'
import { DigitalCurrency } from '#/model/common/digital_currency'
import { myUserInfoProvider } from '#/services/state_manager/my_user_info'
import { userInfoProvider } from '#/services/state_manager/people/user_info'
import { useWatch } from '#/state/use_state_object'
import { LinkHandle } from '#/utils/links/link_handle'
import { tr, trWith } from '#/utils/translate'
import { AssetGenImage } from '#/widgets/asset_gen_image'
import { VomoGoldButton } from '#/widgets/buttons/vomo_gold_button'
import { VomoCommonBGView } from '#/widgets/vomo_common_bg_view'
import { VomoCurrencyIcon } from '#/widgets/vomo_currency_icon'
import { VomoSimpleAppBar } from '#/widgets/vomo_simple_app_bar'

interface Props {
  targetUID: string
  isGoldenTicket: boolean
  amount: number
  operatingTime: string
  remark: string
  showGoWallet: boolean
}

/** Index of the gold tickets tab on the wallet's web page. */
const TICKETS_TAB = 3

/** Page that confirms a completed transfer. */
export function VomoTransferResultPage({ targetUID, isGoldenTicket, amount, operatingTime, ...more }: Props) {
  const nick = useWatch(userInfoProvider(Number(targetUID) || 0)).value?.userBaseInfo.nick
  const openWallet = () => {
    const isDealer = myUserInfoProvider().value?.userBaseInfo.isCoinDealer
    const tab = isGoldenTicket && isDealer ? TICKETS_TAB : 0
    void LinkHandle.openOwnPage(envProvider().state.walletUrl, { tab: `${tab}` })
  }
  return (
    <VomoCommonBGView>
      <VomoSimpleAppBar noNeedBg />
      <div className="flex grow flex-col items-center overflow-y-auto px-16 pt-40 pb-safe">
        <AssetGenImage src="assets/images/icon_transfer_success.webp" className="size-88" />
        <p className="mt-32 text-center text-white/60 sp-14">
          {trWith('Successfully transferred to {} Wallet', <bdi className="font-semibold text-white">{nick}</bdi>)}
        </p>
        <p className="mt-12 flex items-center gap-12 font-bold sp-32">
          <VomoCurrencyIcon currency={isGoldenTicket ? DigitalCurrency.goldTickets : DigitalCurrency.coins} size={40} />
          <bdi>{formatNumberToThousands(amount)}</bdi>
        </p>
        {more.showGoWallet && (
          <VomoGoldButton className="mt-40" onClick={openWallet}>
            {tr('Wallet')}
          </VomoGoldButton>
        )}
        <dl className="mt-40 grid w-full grid-cols-[auto_1fr] gap-x-12 gap-y-16 border-white/10 border-t pt-20 text-white/60 sp-12 [&_dd]:text-end [&_dd]:text-white">
          <dt>{tr('Transfer time')}</dt>
          <dd>
            <bdi dir="ltr">{formatUTC3String(new Date(operatingTime))}</bdi>
          </dd>
          {more.remark && (
            <>
              <dt>{tr('Transfer Notes')}</dt>
              <dd className="wrap-anywhere">
                <bdi>{more.remark}</bdi>
              </dd>
            </>
          )}
        </dl>
      </div>
    </VomoCommonBGView>
  )
}
