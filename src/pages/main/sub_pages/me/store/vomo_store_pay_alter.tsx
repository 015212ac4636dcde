import { useRef, useState } from 'react'
import { formatNumberToThousands } from '#/extension/ex_int'
import { DigitalCurrency } from '#/model/common/digital_currency'
import type { StoreShopItem } from '#/model/me/store'
import { meBackPackDataProvider } from '#/pages/main/sub_pages/me/backpack/me_back_pack_data'
import { VomoSendFriendDialog } from '#/pages/main/sub_pages/me/wallet/vomo_send_friend_dialog'
import { tr } from '#/utils/translate'
import { AssetGenImage } from '#/widgets/asset_gen_image'
import { chooseAbove } from '#/widgets/dialogs/choose_above'
import { ignoreStrayTaps } from '#/widgets/ignore_stray_taps'
import { ONCE_A_SECOND, tap } from '#/widgets/tap'
import { VomoCurrencyIcon } from '#/widgets/vomo_currency_icon'
import type { VomoStoreData } from './vomo_store_data'

const timeOf = (day: number): string => (day === -1 ? tr('Perpetually valid') : tr('{} Days', day))

interface Props {
  goods: VomoStoreData
  item: StoreShopItem
}

/** Price of the chosen item, with controls to choose for how many days, and to buy it or send it to another user. */
export function VomoStorePayAlter({ goods, item }: Props) {
  const [chosen, choose] = useState(0)
  const [isChoosing, setChoosing] = useState(false)
  const days = useRef<HTMLButtonElement>(null)
  const option = item.priceList[chosen] ?? item.priceList[0]
  if (!option) return null

  const chooseDays = async () => {
    setChoosing(true)
    const next = await chooseAbove(
      days.current,
      item.priceList.map(({ day }, i) => [i, timeOf(day)]),
      { label: timeOf(option.day), alignment: 'top' },
    )
    setChoosing(false)
    if (next !== undefined) choose(next)
  }
  const buy = async () => {
    await goods.purchase(item, option)
    meBackPackDataProvider.existing(goods.dressUpType)?.invalidate() // the backpack may be open below the store
  }
  const sendToFriend = () =>
    void VomoSendFriendDialog.show({
      title: tr('Send to friends'),
      source: goods,
      send: ({ uid }) => goods.purchase(item, goods.offered(item, option), uid),
      notice: () => (
        <p className="flex items-center gap-8 px-4 sp-14">
          <span className="me-auto truncate">
            <bdi>{item.name}</bdi> · {timeOf(option.day)}
          </span>
          <Price price={goods.offered(item, option).price} />
        </p>
      ),
    })
  return (
    <>
      <Price price={option.price} />
      <button
        ref={days}
        aria-expanded={isChoosing}
        className="me-auto ms-4 flex h-40 min-w-76 items-center justify-center gap-4 rounded-full bg-black/30 px-12 leading-tight sp-12"
        onClick={chooseDays}
      >
        {timeOf(option.day)}
        <AssetGenImage
          src={isChoosing ? 'assets/images/ic_up_arrow.webp' : 'assets/images/icon_down_arrow.webp'}
          className="size-12"
        />
      </button>
      <button
        className="h-40 min-w-72 shrink-0 rounded-full border border-[#ffedb0] px-12 font-medium sp-14"
        onClick={sendToFriend}
      >
        {tr('Send')}
      </button>
      <button
        ref={ignoreStrayTaps}
        className="h-40 min-w-72 shrink-0 rounded-full bg-linear-to-b from-[#ffed4d] to-[#fff6a8] px-12 font-semibold text-[#362a0a] sp-14"
        {...tap(buy, ONCE_A_SECOND)}
      >
        {tr('Buy')}
      </button>
    </>
  )
}

const Price = ({ price }: { price: number }) => (
  <span className="flex items-center gap-6 font-bold sp-16">
    <VomoCurrencyIcon currency={DigitalCurrency.coins} size={20} />
    <bdi>{formatNumberToThousands(price)}</bdi>
  </span>
)
