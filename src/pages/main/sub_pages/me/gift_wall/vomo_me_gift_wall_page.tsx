import { useRef } from 'react'
import { toAbbreviationString } from '#/extension/ex_int'
import type { GiftDTO } from '#/model/gift/gift_wall'
import { overlay } from '#/overlay/overlay'
import { useWatch } from '#/state/use_state_object'
import { scrollBehavior } from '#/utils/motion'
import { tr } from '#/utils/translate'
import { AssetGenImage } from '#/widgets/asset_gen_image'
import { VomoBackButton } from '#/widgets/buttons/vomo_back_button'
import { VomoIconButton } from '#/widgets/buttons/vomo_icon_button'
import { PagedItems } from '#/widgets/list_view/paged_items'
import { VomoNoMoreInformationWidget } from '#/widgets/list_view/vomo_no_more_information_widget'
import { VomoNetworkImage } from '#/widgets/network_image'
import { VomoMarqueeTextWidget } from '#/widgets/text/vomo_marquee_text_widget'
import { meGiftWallPageVMProvider } from './me_gift_wall_page_vm'

/** Page with all existing gifts. Those that the user hasn't received yet are grey. */
export function VomoMeGiftWallPage({ targetUid }: { targetUid: number }) {
  const wall = meGiftWallPageVMProvider(targetUid)
  const isThere = useWatch(wall).value !== undefined
  const { receive, total } = wall.counts
  const scroller = useRef<HTMLDivElement>(null)
  return (
    <div className="relative flex size-full flex-col bg-white pt-safe text-black/90">
      <header className="grid h-56 shrink-0 grid-cols-[1fr_auto_1fr] items-center border-b-[0.5px] border-black/5 px-16">
        <VomoBackButton className="size-24 brightness-0" />
        <h1 className="font-semibold sp-16">{tr('Gift Wall')}</h1>
      </header>
      <div ref={scroller} className="flex min-h-0 grow flex-col overflow-y-auto pb-safe">
        <p className="shrink-0 p-16 text-black/60 sp-12">
          {tr('Collected')} {isThere && <bdi>{`${receive}/${total}`}</bdi>}
        </p>
        <PagedItems
          list={wall}
          className="grid grid-cols-4 gap-10 px-16"
          empty={<VomoNoMoreInformationWidget />}
          end={<VomoNoMoreInformationWidget />}
        >
          {(gift) => <Gift gift={gift} />}
        </PagedItems>
      </div>
      <VomoIconButton
        icon="assets/images/ic_outline_uparrow_top_black.webp"
        label={tr('Back to top')}
        className="absolute! end-16 bottom-32 size-48 rounded-full bg-white p-12 shadow-lg"
        onClick={() => scroller.current?.scrollTo({ top: 0, behavior: scrollBehavior() })}
      />
    </div>
  )
}

function Gift({ gift }: { gift: GiftDTO }) {
  const isCollected = gift.giftCount > 0
  return (
    <button
      className={`flex aspect-[0.88] flex-col items-center justify-center gap-4 overflow-clip rounded-w-12 ${isCollected ? 'bg-[#fafbfc]' : 'bg-main-gray text-black/60'}`}
      onClick={() => showGiftDialog(gift)}
    >
      <VomoNetworkImage src={gift.icon} size={40} className={isCollected ? '' : 'grayscale'} />
      <VomoMarqueeTextWidget className="max-w-60 leading-[1.3] sp-11">{gift.name}</VomoMarqueeTextWidget>
      <Price gift={gift} className="gap-2 sp-10" iconClassName="size-12" />
      {isCollected && (
        <b className="absolute end-0 top-0 rounded-es-[calc(12*var(--w))] bg-main-primary px-6 py-2 font-medium text-white sp-10">
          <bdi>x{toAbbreviationString(gift.giftCount)}</bdi>
        </b>
      )}
    </button>
  )
}

interface PriceProps {
  gift: GiftDTO
  className: string
  iconClassName: string
}

const Price = ({ gift: { price }, className, iconClassName }: PriceProps) => (
  <span className={`flex items-center text-black/60 ${className}`}>
    <AssetGenImage src="assets/images/ic_others_coin.webp" className={iconClassName} />
    {price}
  </span>
)

const showGiftDialog = (gift: GiftDTO) =>
  overlay.show((close) => (
    <div className="relative flex h-264 w-295 flex-col items-center gap-8 rounded-w-24 bg-white bg-[linear-gradient(#70ffd64d,#fff_140px)] pt-40 text-black/90">
      <VomoNetworkImage src={gift.icon} size={120} />
      <h2 className="max-w-full truncate px-24 font-semibold sp-16">{gift.name}</h2>
      <Price gift={gift} className="gap-4 sp-14" iconClassName="size-18" />
      {gift.giftCount <= 0 && (
        <span className="absolute end-48 top-40 rounded-full bg-main-primary px-8 py-2 text-white sp-10">
          {tr('Not collected')}
        </span>
      )}
      <VomoIconButton
        icon="assets/images/ic_outline_close.webp"
        label={tr('Close')}
        className="absolute! end-16 top-16 size-24"
        onClick={() => close()}
      />
    </div>
  ))
