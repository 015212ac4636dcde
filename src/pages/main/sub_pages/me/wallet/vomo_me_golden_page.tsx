/*
 * Exchanges gold tickets for coins that go to another user, or hands the tickets themselves to
 * another dealer. Both ways begin with a search in a bottom sheet and meet in `askAmount`, which
 * opens a second sheet for the amount. From there on, `isTransfer` decides whether coins are shown
 * and which call on the shared dealer data is made. That same data supplies the balance and the
 * level that unlocks the transfer.
 */
import type { AssetImage } from '#/gen/assets'
import { DigitalCurrency } from '#/model/common/digital_currency'
import type { BaseUserInfo } from '#/model/me/base_user_info'
import { ask } from '#/services/actions'
import { UserApi } from '#/services/api/user_api'
import { meWalletProportionProvider } from '#/services/payment/me_wallet_proportion'
import { wallerGoldenDataProvider } from '#/services/payment/waller_golden_data'
import { isMe } from '#/services/state_manager/authentication_state'
import { useWatch } from '#/state/use_state_object'
import { tr } from '#/utils/translate'
import { AssetGenImage } from '#/widgets/asset_gen_image'
import { VomoBottomSheetDialog } from '#/widgets/dialogs/vomo_bottom_sheet_dialog'
import { VomoCurrencyIcon } from '#/widgets/vomo_currency_icon'
import { NumberForm } from './number_form'
import { ContactUs, PurseTab, VomoPurseHeardWidget } from './purse_cards'
import { ReceiverCard } from './receiver_card'
import { TicketsToCoins } from './tickets_to_coins'
import { UserSearch } from './user_search'

/**
 * Dealer level that gets the transfer button. While the dealer data is missing, the comparison
 * fails and the button stays hidden.
 */
const FIRST_LEVEL = 1
const arrow: AssetImage = 'assets/images/icon_morearrow.webp'

/**
 * Wallet tab for gold tickets. Only coin dealers have it: they exchange the tickets for coins, which another user gets.
 */
export function VomoMeGoldenPage() {
  const dealer = useWatch(wallerGoldenDataProvider()).value
  // Undefined until it is loaded. `TicketsToCoins` then still draws the arrow and the coin icon,
  // as only null hides them.
  const rate = useWatch(meWalletProportionProvider(DigitalCurrency.goldTickets)).value?.current
  return (
    <PurseTab
      currency={DigitalCurrency.goldTickets}
      icon="assets/images/golden_icon.webp"
      balance={dealer?.goldenTicket}
      source={wallerGoldenDataProvider}
    >
      <VomoPurseHeardWidget title={tr('Convert to Coins')}>
        <button className="flex h-78 w-full items-center px-16" onClick={convert}>
          <TicketsToCoins tickets={1} rate={rate} className="me-auto sp-20" />
          <AssetGenImage src={arrow} className="size-24" matchTextDirection />
        </button>
      </VomoPurseHeardWidget>
      {dealer?.level === FIRST_LEVEL && (
        <button
          className="flex h-56 shrink-0 items-center rounded-w-12 bg-white/10 px-16 font-semibold sp-14"
          onClick={transfer}
        >
          <span className="me-auto">{tr('Transfer gold ticket')}</span>
          <AssetGenImage src={arrow} className="size-24" matchTextDirection />
        </button>
      )}
      <ContactUs taps={2} />
    </PurseTab>
  )
}

/** Lets the dealer find any user, and exchange gold tickets for coins that this user gets. */
const convert = () =>
  void VomoBottomSheetDialog.show(
    (close) => (
      <UserSearch
        onFound={(user) => {
          // Removes the search before the amount sheet opens, so each search leads to one
          // exchange. `transfer` skips this step on purpose to keep its search in place.
          close()
          askAmount(user, false)
        }}
      />
    ),
    tr('Convert to Coins'),
    'h-auto',
  )

/**
 * Lets the dealer find another dealer who works for them, and give them gold tickets. The search stays open, so that
 * they can continue with the next one.
 */
const transfer = () =>
  void VomoBottomSheetDialog.show(
    <UserSearch find={findSubordinate} onFound={(user) => askAmount(user, true)} />,
    tr('Transfer ticket'),
    'h-auto',
  )

/**
 * Lookup for `UserSearch`, which tells the results apart by type: a string is shown as an error in
 * the form, and a user goes on to `onFound`. A dealer is accepted only if `superiorsUid` is the
 * current user; the two messages separate an unknown number from a dealer who works for somebody
 * else.
 */
async function findSubordinate(uid: number): Promise<BaseUserInfo | string> {
  const dealer = await UserApi.getDealer(uid)
  if (!dealer) return tr('User does not exist')
  return isMe(dealer.superiorsUid) ? dealer.userBaseInfoDTO : tr('This user is not your secondary currency dealer')
}

const askAmount = (user: BaseUserInfo, isTransfer: boolean) =>
  void VomoBottomSheetDialog.show(
    (close) => <GoldenTransferWidget user={user} isTransfer={isTransfer} close={close} />,
    tr('Convert to Coins'),
    'h-auto',
  )

interface Props {
  user: BaseUserInfo
  /** True if the receiver gets gold tickets, false if they get coins. */
  isTransfer: boolean
  /**
   * Closes only the amount sheet. After a transfer, the search that was opened before it is still
   * there.
   */
  close: () => void
}

/**
 * Form for the number of tickets that `user` gets or that are turned into coins for them. The
 * receiver is shown above the field, so the dealer can check them before confirming.
 */
function GoldenTransferWidget({ user, isTransfer, close }: Props) {
  const proportion = meWalletProportionProvider(DigitalCurrency.goldTickets)
  // Watched, so that a rate which arrives while the sheet is open fills in the coins under the
  // field.
  const rate = useWatch(proportion).value?.current
  // An exchange without a rate, or with a rate of 0, sends nothing: the press only waits for the
  // rate to load, and the dealer has to confirm again. A transfer doesn't depend on the rate and
  // goes ahead.
  const give = async (goldenTicketNum: number) => {
    // load the rate first: the user must see how many coins will arrive
    if (!isTransfer && !rate) return void ask(proportion.ensureLoaded())
    const account = wallerGoldenDataProvider()
    // The amount is in tickets for both calls. For 5 tickets at a rate of 100, the form shows 500
    // coins, but 5 is sent, with the rate as a separate argument. A falsy result leaves the sheet
    // open.
    const gift = { targetUid: user.uid, goldenTicketNum }
    if (await (isTransfer ? account.dealerTransfer(gift) : account.goldenToCoin(gift, rate!))) close()
  }
  return (
    <>
      <div className="flex flex-col gap-8 px-16 pt-12 text-white/60 sp-12">
        {tr('Recharge agent')}
        <div className="text-white">
          <ReceiverCard user={user} />
        </div>
        {tr('Transfer amount:')}
      </div>
      <NumberForm
        hint="0"
        action={tr('Confirm')}
        icon={<VomoCurrencyIcon currency={DigitalCurrency.goldTickets} size={24} />}
        onSubmit={give}
      >
        {(tickets) => !isTransfer && <TicketsToCoins tickets={tickets} rate={rate} className="sp-14" />}
      </NumberForm>
    </>
  )
}
