import { useEffect, useRef, useState } from 'react'
import { formatNumberToThousands, UNKNOWN } from '#/extension/ex_int'
import { DigitalCurrency } from '#/model/common/digital_currency'
import { ask } from '#/services/actions'
import { meWalletProportionProvider } from '#/services/payment/me_wallet_proportion'
import { isSubordinateProvider, wallerGoldenDataProvider } from '#/services/payment/waller_golden_data'
import { userInfoProvider } from '#/services/state_manager/people/user_info'
import { useWatch } from '#/state/use_state_object'
import { digitsIn } from '#/utils/text/digits_in'
import { tr } from '#/utils/translate'
import { AssetGenImage } from '#/widgets/asset_gen_image'
import { VomoGoldButton } from '#/widgets/buttons/vomo_gold_button'
import { VomoActionSheetDialog } from '#/widgets/dialogs/vomo_action_sheet_dialog'
import { VomoMessagePopUp } from '#/widgets/dialogs/vomo_message_popup'
import { VomoAvatarWidget } from '#/widgets/user/vomo_avatar'
import { VomoCommonBGView } from '#/widgets/vomo_common_bg_view'
import { VomoCurrencyIcon } from '#/widgets/vomo_currency_icon'
import { VomoSimpleAppBar } from '#/widgets/vomo_simple_app_bar'
import { confirmTransfer } from './confirm_transfer'
import { TransferKeypad } from './transfer_keypad'
import { editTransferRemark } from './vomo_transfer_remark_editor'

const LONGEST = 10
const amountIn = (text: string) => digitsIn(text, LONGEST).replace(/^0+/, '')

/**
 * Page on which a coin dealer sends gold tickets to a user. The user receives them as coins. Dealers who work for the
 * sender can also get the tickets themselves.
 */
export function VomoTransferPage({ targetUID }: { targetUID: string }) {
  const uid = Number(targetUID)
  const receiver = userInfoProvider(uid)
  const proportion = meWalletProportionProvider(DigitalCurrency.goldTickets)
  const user = useWatch(receiver).value?.userBaseInfo
  const balance = useWatch(wallerGoldenDataProvider()).value?.goldenTicket
  const rate = useWatch(proportion).value?.current
  const isSubordinate = useWatch(isSubordinateProvider(uid)).value ?? false
  const [amount, setAmount] = useState('')
  const [remark, setRemark] = useState('')
  const [isTyping, setTyping] = useState(true)
  const [givesTickets = isSubordinate, setGivesTickets] = useState<boolean>()
  const field = useRef<HTMLInputElement>(null)

  useEffect(() => field.current!.focus(), [])

  const chooseCurrency = () => {
    const choice = (title: string, givesTickets: boolean) => ({
      title,
      action(close: () => void) {
        setGivesTickets(givesTickets)
        close()
      },
    })
    void VomoActionSheetDialog.show([choice(tr('Golden Ticket'), true), choice(tr('Coins'), false)])
  }
  const currency = givesTickets ? DigitalCurrency.goldTickets : DigitalCurrency.coins
  const arriving = givesTickets ? Number(amount) : rate && Number(amount) * rate
  const transfer = async () => {
    if (!amount) return
    const known = await ask(
      Promise.all([
        wallerGoldenDataProvider().ensureLoaded(),
        receiver.ensureLoaded(),
        givesTickets || proportion.ensureLoaded(),
      ]),
    )
    if (!known) return
    const [dealer, { userBaseInfo: user }] = known
    if (Number(amount) > (dealer?.goldenTicket ?? 0))
      return void VomoMessagePopUp.show('', 'one', { message: tr('Insufficient Balance Of Golden Ticket') })
    confirmTransfer({ user, tickets: Number(amount), isGoldenTicket: givesTickets, remark })
  }
  return (
    <VomoCommonBGView>
      <VomoSimpleAppBar titleStr={tr('Transfer')} />
      <div className="flex items-center gap-16 px-16 py-20">
        <VomoAvatarWidget avatar={user?.avatar} gender={user?.gender} frame={user?.avatarWidget} size={56} />
        <div className="flex min-w-0 flex-col gap-4">
          <p dir="auto" className="truncate font-semibold sp-16">
            {user?.nick}
          </p>
          <p className="text-white/60 sp-12">{tr('ID: {}', user?.userNo ?? UNKNOWN)}</p>
        </div>
      </div>
      <div className="flex min-h-0 grow flex-col rounded-t-w-24 bg-white pt-20 text-black">
        <div className="flex min-h-0 grow flex-col overflow-y-auto px-16">
          <p className="flex items-center gap-6 text-black/60 sp-13">
            <VomoCurrencyIcon currency={DigitalCurrency.goldTickets} size={18} />
            {tr('Balance')}: <bdi className="font-semibold">{formatNumberToThousands(balance)}</bdi>
          </p>
          <div className="flex h-72 items-center gap-8 border-black/10 border-b">
            <VomoCurrencyIcon currency={DigitalCurrency.goldTickets} size={28} />
            <input
              ref={field}
              inputMode="none"
              autoComplete="off"
              aria-label={tr('Transfer amount:')}
              className="h-full min-w-0 grow font-bold caret-main-primary sp-28"
              value={amount}
              onChange={({ target }) => setAmount(amountIn(target.value))}
              onFocus={() => setTyping(true)}
              onBlur={() => setTyping(false)}
            />
            <button
              disabled={!isSubordinate}
              aria-label={`${givesTickets ? tr('Golden Ticket') : tr('Coins')} ${formatNumberToThousands(arriving)}`}
              className="flex h-36 items-center gap-6 rounded-full bg-main-gray px-12 font-semibold sp-14"
              onClick={chooseCurrency}
            >
              <VomoCurrencyIcon currency={currency} size={20} />
              <bdi>{formatNumberToThousands(arriving)}</bdi>
              {isSubordinate && <AssetGenImage src="assets/images/ic_outline_uparrow_gray.webp" className="size-12" />}
            </button>
          </div>
          <p className="wrap-anywhere py-12 text-black/60 sp-13">
            <bdi>{remark}</bdi>{' '}
            <button
              className="reach font-medium text-[#0b8a5f]"
              onClick={async () => setRemark((await editTransferRemark(remark)) ?? remark)}
            >
              {remark ? tr('Revise') : tr('Add Transfer Instructions')}
            </button>
          </p>
          {!isTyping && (
            <VomoGoldButton className="mt-auto mb-[calc(16*var(--w)+env(safe-area-inset-bottom))]" onClick={transfer}>
              {tr('Transfer')}
            </VomoGoldButton>
          )}
        </div>
        {isTyping && (
          <TransferKeypad
            onDigit={(digit) => setAmount((before) => amountIn(before + digit))}
            onDelete={() => setAmount((before) => before.slice(0, -1))}
            onTransfer={transfer}
          />
        )}
      </div>
    </VomoCommonBGView>
  )
}
