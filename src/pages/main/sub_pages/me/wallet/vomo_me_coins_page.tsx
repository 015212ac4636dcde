/*
 * Puts the coin balance, a banner, the packages on sale and a contact button into one wallet tab.
 * The wallet data supplies both the balance and the flag for the first recharge, while the
 * packages come from the payment provider, which the list inside the card reads by itself.
 */
import { useEffect } from 'react'
import { DigitalCurrency } from '#/model/common/digital_currency'
import { VomoPartyBanner } from '#/pages/main/sub_pages/home/vomo_party_banner'
import { meWallerDataProvider } from '#/services/payment/me_waller_data'
import { paymentProvider } from '#/services/payment/payment'
import { useWatch } from '#/state/use_state_object'
import { tr } from '#/utils/translate'
import { ContactUs, PurseTab, VomoPurseHeardWidget } from './purse_cards'
import { VomoCoinRechargeArea } from './vomo_coin_recharge_area'

/** Wallet tab for coins, which users buy with money. */
export function VomoMeCoinsPage() {
  const purse = useWatch(meWallerDataProvider()).value
  // Runs once per mount. The empty catch keeps a failed refresh from ending as an unhandled
  // rejection.
  useEffect(
    () =>
      void paymentProvider()
        .refreshList()
        .catch(() => {}),
    [],
  )
  return (
    <PurseTab
      currency={DigitalCurrency.coins}
      icon="assets/images/icon_coin.webp"
      balance={purse?.coin}
      source={meWallerDataProvider}
    >
      <VomoPartyBanner position={4} period={4000} className="h-70 shrink-0" />
      <VomoPurseHeardWidget title={tr('Recharge')} hasFirstPack={purse?.isFirst}>
        <VomoCoinRechargeArea />
      </VomoPurseHeardWidget>
      <ContactUs taps={1} />
    </PurseTab>
  )
}
