import { toAbbreviationString } from '#/extension/ex_int'
import type { GiftDTO } from '#/model/gift/gift_wall'
import { useWatch } from '#/state/use_state_object'
import { tr } from '#/utils/translate'
import { AssetGenImage } from '#/widgets/asset_gen_image'
import { PagedItems } from '#/widgets/list_view/paged_items'
import { VomoNetworkImage } from '#/widgets/network_image'
import { VomoMarqueeTextWidget } from '#/widgets/text/vomo_marquee_text_widget'
import { meGiftWallPageVMProvider } from './me_gift_wall_page_vm'

/** Tab of a profile page with all existing gifts, and how many of each the user has received. */
export function VomoMeHomePageGiftWall({ targetUid }: { targetUid: number }) {
  const wall = meGiftWallPageVMProvider(targetUid)
  const isThere = useWatch(wall).value !== undefined
  const { receive, total } = wall.counts
  return (
    <>
      <p className="flex h-40 shrink-0 items-center justify-between gap-8 px-16 text-white/60 sp-12">
        <span className="truncate">{isThere && tr('{} gifts received', receive)}</span>
        <span className="truncate">
          {tr('Collected')} {isThere && <bdi>{`${receive}/${total}`}</bdi>}
        </span>
      </p>
      <PagedItems list={wall} className="grid grid-cols-4 gap-x-5 gap-y-10 px-16" empty={<i />}>
        {(gift) => <Gift gift={gift} />}
      </PagedItems>
    </>
  )
}

function Gift({ gift: { icon, name, giftCount } }: { gift: GiftDTO }) {
  const isCollected = giftCount > 0
  return (
    <div className="relative flex h-118 w-82 flex-col items-center justify-center gap-6 overflow-clip rounded-w-8">
      <AssetGenImage src="assets/images/me_gift_item_bg.webp" className="absolute inset-x-0 top-0 w-full" />
      <VomoNetworkImage src={icon} size={40} className={isCollected ? '' : 'opacity-40'} />
      <VomoMarqueeTextWidget
        className={`relative max-w-60 leading-[1.3] sp-11 ${isCollected ? 'text-white' : 'text-white/50'}`}
      >
        {name}
      </VomoMarqueeTextWidget>
      {isCollected && (
        <b className="relative font-semibold text-[#f8e147] sp-12">
          <bdi>x{toAbbreviationString(giftCount)}</bdi>
        </b>
      )}
    </div>
  )
}
