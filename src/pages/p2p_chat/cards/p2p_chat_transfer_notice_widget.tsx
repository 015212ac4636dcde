import { envProvider } from '#/config/env'
import { formatNumberToThousands } from '#/extension/ex_int'
import { DigitalCurrency } from '#/model/common/digital_currency'
import { anyJson, int, or, real, record } from '#/model/record'
import { LinkHandle } from '#/utils/links/link_handle'
import { tr } from '#/utils/translate'
import { AssetGenImage } from '#/widgets/asset_gen_image'
import type { CardProps } from './card'

const USER = 1

export class TransferNotice extends record('TransferNotice', {
  id: or(anyJson, ''),
  digitalCurrency: or(int, DigitalCurrency.coins),
  /** Type of the sender's account: 1 for a user, otherwise an agent. */
  role: or(int, USER),
  /** Type of the receiver's account: 1 for a user, otherwise an agent. */
  targetRole: or(int, USER),
  amount: or(real, 0),
}) {}

/** A card about a transfer of coins or dollars between a user and an agent. */
export function P2PChatTransferNoticeWidget({ payload, message }: CardProps<TransferNotice>) {
  const { id, digitalCurrency, role, targetRole, amount } = payload
  const isCoins = digitalCurrency === DigitalCurrency.coins
  const isUser = (message.isSelf ? role : targetRole) === USER
  const { walletUrl, walletAgentUrl, payInfoUrl } = envProvider().state

  const openWallet = () =>
    LinkHandle.openOwnPage(isUser ? walletUrl : walletAgentUrl, { digitalCurrency: `${digitalCurrency}`, to: 'record' })
  return (
    <div className="flex min-w-0 flex-col items-start gap-11 text-white">
      <button
        className={`flex w-274 max-w-full flex-col gap-12 rounded-w-10 bg-linear-to-r p-11 text-start sp-12 rtl:bg-linear-to-l ${isCoins ? 'from-[#ff730f] to-[#eebe00]' : 'from-[#009992] to-[#1adeb0]'}`}
        onClick={openWallet}
      >
        <span className="flex max-w-full items-center gap-10">
          <AssetGenImage src="assets/images/ic_transfer_icon.webp" className="size-40 shrink-0" />
          <span className="flex min-w-0 flex-col gap-2">
            <span className="flex items-center gap-4 font-bold sp-16">
              <AssetGenImage
                src={isCoins ? 'assets/images/ic_transfer_coin.webp' : 'assets/images/ic_transfer_usd.webp'}
                className="size-18 shrink-0"
              />
              <bdi className="wrap-anywhere">{formatNumberToThousands(amount)}</bdi>
            </span>
            {tr(isCoins ? 'Coin Transfer' : 'USD Transfer')}
          </span>
        </span>
        {tr(isUser ? 'Click to Check user account >>' : 'Click to Check agent account >>')}
      </button>
      <button
        className="text-white/60 underline sp-12"
        onClick={() => LinkHandle.pushWebViewSheet(payInfoUrl, { id: `${id}` })}
      >
        {tr('View payment information>')}
      </button>
    </div>
  )
}
