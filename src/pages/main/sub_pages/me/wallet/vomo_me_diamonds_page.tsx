/*
 * Shows the diamond balance with the rules for earning more, and exchanges diamonds for dollars in
 * a bottom sheet. Balance and rules come from two shared state objects, and the exchange card
 * appears only with a positive rate. A tap on it first checks the balance against the minimum,
 * then opens a form whose amount is in dollars, while `current` is the price of one dollar in
 * diamonds.
 */
import { formatNumberToThousands } from '#/extension/ex_int'
import { DigitalCurrency } from '#/model/common/digital_currency'
import type { ConvertProportionModel } from '#/model/me/purse'
import { ask } from '#/services/actions'
import { meWallerDataProvider } from '#/services/payment/me_waller_data'
import { diamondsToUsd, meWalletProportionProvider } from '#/services/payment/me_wallet_proportion'
import { useWatch } from '#/state/use_state_object'
import { tr } from '#/utils/translate'
import { AssetGenImage } from '#/widgets/asset_gen_image'
import { VomoBottomSheetDialog } from '#/widgets/dialogs/vomo_bottom_sheet_dialog'
import { VomoNetworkImage } from '#/widgets/network_image'
import { HtmlText } from '#/widgets/text/html_text'
import { VomoCurrencyIcon } from '#/widgets/vomo_currency_icon'
import { showCenterToast } from '#/widgets/vomo_toast'
import { NumberForm } from './number_form'
import { ContactUs, PurseTab, VomoPurseHeardWidget } from './purse_cards'

/** Wallet tab for diamonds, which users earn and can exchange for dollars. */
export function VomoMeDiamondsPage() {
  const diamonds = useWatch(meWallerDataProvider()).value?.diamond
  // Undefined until there is a value: the text about earning is then empty and the exchange card
  // is left out.
  const rules = useWatch(meWalletProportionProvider(DigitalCurrency.diamonds)).value
  return (
    <PurseTab
      currency={DigitalCurrency.diamonds}
      icon="assets/images/diamond_icon_topIcon.webp"
      balance={diamonds}
      source={meWallerDataProvider}
    >
      <VomoPurseHeardWidget title={tr('How to earn diamond?')}>
        <HtmlText html={rules?.reminder ?? ''} className="px-16 pt-12 pb-20 text-white/60 sp-12" />
      </VomoPurseHeardWidget>
      {rules && rules.current > 0 && (
        <VomoPurseHeardWidget title={tr('Exchange to USD')}>
          <Rate rules={rules} onTap={() => exchange(rules)} />
        </VomoPurseHeardWidget>
      )}
      <ContactUs taps={2} />
    </PurseTab>
  )
}

/**
 * Row with the price of one dollar, and the minimum below it. The old price is struck through only
 * if it is higher: with `current` 900 and `original` 1000, 1000 appears under the 900, but equal
 * prices show a single number.
 */
function Rate({ rules, onTap }: { rules: ConvertProportionModel; onTap: () => void }) {
  const { current, original, vipMedal } = rules
  // Falls back to one dollar if the rules name no minimum, as `exchange` does too, so that the
  // text and the check agree.
  const least = rules.diamondsForUsdMin ?? 1
  return (
    <>
      <button className="flex h-78 w-full items-center gap-8 px-16 font-bold sp-20" onClick={onTap}>
        <VomoCurrencyIcon currency={DigitalCurrency.diamonds} size={24} />
        <span className="relative">
          <bdi>{formatNumberToThousands(current)}</bdi>
          {original !== null && current < original && (
            <s className="absolute start-0 top-full text-tips-warn sp-12">
              <bdi>{formatNumberToThousands(original)}</bdi>
            </s>
          )}
        </span>
        {vipMedal && <VomoNetworkImage src={vipMedal} height={16} fit="contain" error={null} />}
        <AssetGenImage src="assets/images/ic_outline_convert.webp" className="size-20" isTinted matchTextDirection />
        <VomoCurrencyIcon currency={DigitalCurrency.dollars} size={24} />
        <span className="me-auto">1 {tr('USD')}</span>
        <AssetGenImage src="assets/images/ic_outline_morearrow.webp" className="size-20" isTinted matchTextDirection />
      </button>
      <p className="px-16 pb-20 text-white/60 sp-12">
        {least > 1 ? minimum(least) : `${tr('The minimum amount for each exchange of USD is 1')}$`}
      </p>
    </>
  )
}

const minimum = (least: number) => `${tr('Minimum exchange amount of')} $${least}`
const showMinimum = (least: number) => showCenterToast(minimum(least))

/**
 * Opens a form where the user exchanges diamonds for dollars. If they have too few diamonds, a toast shows the minimum
 * instead.
 */
async function exchange({ current, diamondsForUsdMin }: ConvertProportionModel): Promise<void> {
  // The card can be tapped before the balance has arrived, so this waits for it. Without a purse
  // there is nothing to compare, and the tap has no further effect.
  const purse = await ask(meWallerDataProvider().ensureLoaded())
  if (!purse) return
  const { diamond: diamonds } = purse
  const least = diamondsForUsdMin ?? 1
  // `least` is in dollars, so it is multiplied by the rate to compare diamonds with diamonds. At a
  // rate of 100 and a minimum of 10, the user needs 1000.
  if (diamonds < least * current) {
    // Who can't pay for a single dollar is told 1, everyone else the real minimum. In the same
    // example, 50 diamonds give $1 in the toast and 500 give $10.
    showMinimum(diamonds < current ? 1 : least)
    return
  }
  void VomoBottomSheetDialog.show(
    (close) => <Exchange diamonds={diamonds} least={least} close={close} />,
    tr('Exchange to USD'),
    'h-auto',
  )
}

/**
 * The diamonds and the minimum are fixed when the sheet opens. The rate is watched instead, so a
 * new one changes the upper limit and the price under the field while the user types.
 */
function Exchange({ diamonds, least, close }: { diamonds: number; least: number; close: () => void }) {
  const rate = useWatch(meWalletProportionProvider(DigitalCurrency.diamonds)).value?.current ?? 0
  // Rounds down to whole dollars that the balance covers: 1250 diamonds at a rate of 100 give 12.
  // A rate of 0 is passed on as 0, because dividing by it would give Infinity or NaN.
  const most = rate && Math.floor(diamonds / rate)
  const submit = async (usd: number) => {
    // The form gets only the upper limit, so the lower one is checked here. The sheet stays open
    // after the toast, and also if the exchange gives a falsy result.
    if (usd < least) showMinimum(least)
    else if (await diamondsToUsd(usd, rate)) close()
  }
  return (
    <NumberForm
      hint={`${most}`}
      action={tr('Confirm')}
      most={most}
      icon={<VomoCurrencyIcon currency={DigitalCurrency.dollars} size={24} />}
      unit={<span className="whitespace-nowrap text-white/60 sp-12">{`${tr('Up to')} ${most} ${tr('USD')}`}</span>}
      onSubmit={submit}
    >
      {(usd) => (
        <p className="flex items-center gap-4 text-white/60 sp-14">
          <VomoCurrencyIcon currency={DigitalCurrency.diamonds} size={16} />
          <bdi className="font-semibold text-white">{formatNumberToThousands(usd * rate)}</bdi>
        </p>
      )}
    </NumberForm>
  )
}
