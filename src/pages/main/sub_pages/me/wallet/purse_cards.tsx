import { type ReactNode, useEffect, useRef } from 'react'
import { formatNumberToThousands } from '#/extension/ex_int'
import type { AssetImage } from '#/gen/assets'
import { router } from '#/router/app_router'
import { AboutUsPageRoute, MeWalletDetailsPageRoute } from '#/router/routes'
import type { AsyncStateObject } from '#/state/state_object'
import { tr } from '#/utils/translate'
import { watchVisibility } from '#/utils/watch_visibility'
import { AssetGenImage } from '#/widgets/asset_gen_image'
import { VomoIconButton } from '#/widgets/buttons/vomo_icon_button'
import { VomoFirstGiftPackAlter } from '#/widgets/gift_panel/vomo_first_gift_pack_alter'
import { LoadFailureLine } from '#/widgets/list_view/loaded'

interface TabProps {
  /** Currency of the balance, one of `DigitalCurrency`. */
  currency: number
  icon: AssetImage
  balance: number | null | undefined
  /** State object that holds the balance. It is reloaded each time the tab becomes visible. */
  source: () => AsyncStateObject<unknown>
  children: ReactNode
}

/**
 * Tab of the wallet: the balance of a currency, and below it the `children`, for example offers to buy or exchange it.
 */
export function PurseTab({ currency, icon, balance, source, children }: TabProps) {
  const box = useRef<HTMLDivElement>(null)
  useEffect(() => {
    const refresh = (isSeen: boolean) => isSeen && !source().state.isLoading && source().invalidate()
    return watchVisibility(box.current!, refresh)
  }, [source])
  return (
    <div ref={box} className="flex min-h-0 grow flex-col">
      <VomoPurseBalanceWidget balance={balance} icon={icon} currency={currency} source={source()} />
      <div
        className="flex min-h-0 grow flex-col gap-12 overflow-y-auto rounded-t-w-16 bg-cover px-16 pt-16 pb-[calc(20*var(--w)+env(safe-area-inset-bottom))]"
        style={{ backgroundImage: 'url(assets/images/common_header_bg.webp)' }}
      >
        {children}
      </div>
    </div>
  )
}

interface BalanceProps {
  balance: number | null | undefined
  icon: AssetImage
  currency: number
  source: AsyncStateObject<unknown>
}

const VomoPurseBalanceWidget = ({ balance, icon, currency, source }: BalanceProps) => (
  <div className="mx-16 mt-24 flex h-100 shrink-0 flex-col gap-8">
    <div className="flex items-center gap-8 font-semibold sp-13">
      <AssetGenImage src={icon} className="h-32 w-30 object-contain" />
      {tr('My Balance')}
      <VomoIconButton
        icon="assets/images/me_wallte_arrow.webp"
        label={tr('Details')}
        className="size-18"
        matchTextDirection
        onClick={() => router.push(MeWalletDetailsPageRoute({ currencyType: currency }))}
      />
    </div>
    <div className="flex items-center gap-12">
      <output className="bg-linear-to-b from-white to-[#ffe27a] bg-clip-text font-bold text-transparent sp-28">
        <bdi>{formatNumberToThousands(balance)}</bdi>
      </output>
      <LoadFailureLine of={source} />
    </div>
  </div>
)

interface CardProps {
  title: string
  /** True to show a button that opens the packs for the first recharge. */
  hasFirstPack?: boolean | undefined
  children: ReactNode
}

/** Card in a tab of the wallet, with a title and some content below it. */
export const VomoPurseHeardWidget = ({ title, hasFirstPack = false, children }: CardProps) => (
  <section className="shrink-0 overflow-clip rounded-w-12 bg-linear-to-b from-[#4a3520] to-[#2e2013]">
    <h2 className="flex h-56 items-center gap-8 px-16 font-semibold sp-16">
      {hasFirstPack && <AssetGenImage src="assets/images/first_heard_icon.webp" className="-ms-4 h-41 w-47" />}
      <span className="grow truncate">{title}</span>
      {hasFirstPack && (
        <VomoIconButton
          icon="assets/images/icon_morearrow.webp"
          label={tr('5 First-Time Recharge')}
          className="size-24"
          matchTextDirection
          onClick={() => void VomoFirstGiftPackAlter.show()}
        />
      )}
    </h2>
    <div className="border-white/10 border-t">{children}</div>
  </section>
)

/** Button that opens the "About us" page. If `taps` is 2, it only reacts to a double tap. */
export function ContactUs({ taps }: { taps: 1 | 2 }) {
  const open = () => void router.push(AboutUsPageRoute())
  return (
    <button
      className="flex h-46 shrink-0 items-center gap-4 px-4 text-white/60 sp-14"
      {...(taps === 1 ? { onClick: open } : { onDoubleClick: open })}
    >
      {tr('Contact Us')}
      <AssetGenImage src="assets/images/icon_morearrow.webp" className="size-14" matchTextDirection />
    </button>
  )
}
