import { type ReactNode, useState } from 'react'
import { formatShortUSD } from '#/extension/ex_int'
import type { FirstPayInfo } from '#/model/me/first_pay'
import { firstGiftPackDataProvider } from '#/services/payment/first_gift_pack_data'
import { paymentProvider } from '#/services/payment/payment'
import { useWatch } from '#/state/use_state_object'
import { tr } from '#/utils/translate'
import { AssetGenImage } from '#/widgets/asset_gen_image'
import { VomoNetworkImage } from '#/widgets/network_image'
import { TabBar } from '#/widgets/tab_bar'
import { ONCE, tap } from '#/widgets/tap'

const priceOf = (cents: number | null | undefined) => `$${formatShortUSD(cents ?? 0)}`

/** The packs that a first recharge brings more with. */
export function FirstGiftPack() {
  const { value: packs = [], error } = useWatch(firstGiftPackDataProvider())
  const [chosen, choose] = useState(0)
  const pack = packs[chosen]
  return (
    <div
      className="mb-[calc(12*var(--w)+env(safe-area-inset-bottom))] flex h-500 max-h-full w-340 flex-col items-center bg-[length:100%_100%] px-36 pt-88 pb-28 text-white"
      style={{ backgroundImage: 'url(assets/images/first_heard_gift_bg.webp)' }}
    >
      <h2 className="bg-linear-to-b from-white to-[#ffe27a] bg-clip-text text-center font-extrabold text-transparent sp-20">
        {tr('5 First-Time Recharge')}
      </h2>
      <p className="sp-14">{tr('Bouns Packages')}</p>
      <TabBar
        tabs={packs.map((one) => <bdi key={one.id}>{priceOf(one.dollarAmount)}</bdi>)}
        index={packs.length ? chosen : -1}
        onIndexChange={choose}
        className="my-16 max-w-full rounded-full bg-black/30"
        tabClassName="h-36 min-w-72 px-12 font-semibold sp-14 aria-selected:text-[#a03c00]"
        mark="size-full rounded-full bg-linear-to-b from-[#fff3a8] to-[#ffc53d]"
      />
      <div className="grid min-h-0 w-full grow auto-rows-min grid-cols-3 gap-8 overflow-y-auto">
        {pack && <Tiles pack={pack} />}
        {!pack && error !== undefined && (
          <p className="col-span-full pt-60 text-center sp-14">{tr('Network abnormality, please try again later')}</p>
        )}
      </div>
      {!pack && error !== undefined ? (
        <button className={big} onClick={() => firstGiftPackDataProvider().invalidate()}>
          {tr('refresh')}
        </button>
      ) : (
        <Order pack={pack} />
      )}
    </div>
  )
}

const big =
  'h-52 w-full shrink-0 rounded-full bg-linear-to-b from-[#fff3a8] to-[#ffc53d] px-16 font-bold text-[#a03c00] sp-18 disabled:opacity-50'

/** The button that buys a pack, with its price. */
function Order({ pack }: { pack: FirstPayInfo | undefined }) {
  return (
    <div className="relative mt-12 w-full">
      <button
        disabled={!pack?.isBuy}
        className={big}
        {...tap(() => void paymentProvider().buyConsumable(pack!.id), ONCE)}
      >
        {pack?.isBuy ? <bdi>{priceOf(pack.dollarAmount)}</bdi> : tr('Purchase completed')}
      </button>
      <p
        className="pointer-events-none absolute -top-28 -right-8 flex h-42 w-84 flex-col items-center justify-center bg-[length:100%_100%] font-bold leading-tight sp-14"
        style={{ backgroundImage: 'url(assets/images/first_original_price_bg.webp)' }}
      >
        <bdi>{priceOf(pack?.dollarAmount)}</bdi>
        <s className="font-medium opacity-90 sp-11">
          <bdi>{priceOf(pack?.originalPrice)}</bdi>
        </s>
      </p>
    </div>
  )
}

/** The coins come with the first reward. */
function Tiles({ pack }: { pack: FirstPayInfo }) {
  const rewards = pack.rewardPack?.resourceVOList ?? []
  return (
    <>
      {rewards.length > 0 && (
        <Tile label={`x${pack.coinAmount ?? 0}`}>
          <AssetGenImage src="assets/images/ic_others_coin.webp" className="size-48" />
        </Tile>
      )}
      {rewards.map((reward, i) => (
        <Tile key={i} label={reward.label}>
          <VomoNetworkImage src={reward.prizeIcon} size={48} fit="contain" error={null} />
        </Tile>
      ))}
    </>
  )
}

const Tile = ({ label, children }: { label: string; children: ReactNode }) => (
  <div
    className="relative flex aspect-square items-center justify-center bg-[length:100%_100%]"
    style={{ backgroundImage: 'url(assets/images/first_heard_gift_item.webp)' }}
  >
    {children}
    <span className="absolute inset-x-1 bottom-1 truncate rounded-b-w-11 bg-[#e0502e] px-2 text-center font-semibold sp-10">
      {label}
    </span>
  </div>
)
