import { type ReactNode, useState } from 'react'
import { formatShortUSD } from '#/extension/ex_int'
import type { FirstPayInfo } from '#/model/me/first_pay'
import { firstGiftPackDataProvider } from '#/services/payment/first_gift_pack_data'
import { paymentProvider } from '#/services/payment/payment'
import { leftToRight, tr } from '#/utils/translate'
import { AssetGenImage } from '#/widgets/asset_gen_image'
import { VomoIconButton } from '#/widgets/buttons/vomo_icon_button'
import { Loaded } from '#/widgets/list_view/loaded'
import { VomoNetworkImage } from '#/widgets/network_image'
import { StretchedBackground } from '#/widgets/pictures/stretched_background'
import { TabBar } from '#/widgets/tab_bar'
import { ONCE_A_SECOND, tap } from '#/widgets/tap'

const priceOf = (cents: number | null | undefined) => `$${formatShortUSD(cents ?? 0)}`

/** Dialog with packs for the first recharge. They contain coins and extra rewards. */
export const FirstGiftPack = ({ close }: { close: () => void }) => (
  <section className="relative isolate mb-[calc(12*var(--w)+env(safe-area-inset-bottom))] flex max-h-full min-h-400 w-340 flex-col items-center px-40 pt-80 pb-28 text-white">
    <StretchedBackground src="assets/images/first_heard_gift_bg.webp" height={500} top={200} bottom={60} />
    <VomoIconButton
      icon="assets/images/first_heard_gift_close.webp"
      label={tr('Close')}
      className="absolute! end-12 top-44 size-32"
      onClick={close}
    />
    <h2 className="bg-linear-to-b from-white to-[#ffe27a] bg-clip-text px-24 text-center font-extrabold text-transparent sp-20">
      {tr('5 First-Time Recharge')}
    </h2>
    <p className="sp-14">{tr('Bouns Packages')}</p>
    <Loaded of={firstGiftPackDataProvider()}>{(packs) => <Packs packs={packs} />}</Loaded>
  </section>
)

function Packs({ packs }: { packs: readonly FirstPayInfo[] }) {
  const [chosen, choose] = useState(0)
  const pack = packs[chosen] ?? packs[0]!
  return (
    <>
      <TabBar
        tabs={packs.map((one) => <bdi key={one.id}>{priceOf(one.dollarAmount)}</bdi>)}
        index={chosen}
        onIndexChange={choose}
        className="my-16 max-w-full rounded-full bg-black/30"
        tabClassName="h-36 min-w-72 px-12 font-semibold sp-14 aria-selected:text-[#a03c00]"
        mark="size-full rounded-full bg-linear-to-b from-[#fff3a8] to-[#ffc53d]"
      />
      <ul className="flex min-h-0 w-full grow flex-wrap content-center justify-center gap-8 overflow-y-auto">
        <Contents pack={pack} />
      </ul>
      <BuyButton pack={pack} />
    </>
  )
}

/**
 * Button to buy a pack. Shows its price and, if it is reduced, the usual price and the discount. After the purchase, it
 * is disabled and shows no price.
 */
function BuyButton({ pack: { id, isBuy, dollarAmount, originalPrice } }: { pack: FirstPayInfo }) {
  const saved = isBuy && dollarAmount && originalPrice ? Math.round(100 * (1 - dollarAmount / originalPrice)) : 0
  return (
    <div className="relative mt-20 w-full shrink-0">
      <button
        disabled={!isBuy}
        className="flex h-52 w-full items-center justify-center gap-8 rounded-full bg-linear-to-b from-[#fff3a8] to-[#ffc53d] px-16 font-bold text-[#a03c00] sp-20 disabled:opacity-60"
        {...tap(() => void paymentProvider().buyConsumable(id), ONCE_A_SECOND)}
      >
        {isBuy ? <bdi>{priceOf(dollarAmount)}</bdi> : tr('Purchase completed')}
        {saved > 0 && (
          <s aria-hidden className="font-medium sp-14">
            <bdi>{priceOf(originalPrice)}</bdi>
          </s>
        )}
      </button>
      {saved > 0 && (
        <span className="pointer-events-none absolute -end-4 -top-14 flex h-24 items-center rounded-full rounded-es-none bg-[#c4161c] px-10 font-bold shadow-md sp-13">
          {leftToRight(`−${saved}%`)}
        </span>
      )}
    </div>
  )
}

/** Shows the coins and rewards in a pack. If there are no rewards, it shows nothing, not even the coins. */
function Contents({ pack }: { pack: FirstPayInfo }) {
  const rewards = pack.rewardPack?.resourceVOList ?? []
  return (
    <>
      {rewards.length > 0 && (
        <Tile label={`x${pack.coinAmount ?? 0}`}>
          <AssetGenImage src="assets/images/ic_others_coin.webp" className="size-52" />
        </Tile>
      )}
      {rewards.map((reward, i) => (
        <Tile key={i} label={reward.label}>
          <VomoNetworkImage src={reward.prizeIcon} size={52} fit="contain" error={null} />
        </Tile>
      ))}
    </>
  )
}

const Tile = ({ label, children }: { label: string; children: ReactNode }) => (
  <li className="flex w-80 flex-col items-center overflow-clip rounded-w-12 bg-linear-to-b from-[#fffaf0] to-[#ffdfa6]">
    <span className="flex h-72 items-center justify-center">{children}</span>
    <span className="w-full truncate bg-[#c4361c] px-4 py-4 text-center font-semibold sp-12">{label}</span>
  </li>
)
