import { type RefObject, useEffect } from 'react'
import type { TabGiftModel } from '#/model/gift/gift'
import { VomoResLoader } from '#/services/cache_manager/vomo_res_loader'
import { useWatch } from '#/state/use_state_object'
import { tr } from '#/utils/translate'
import { AssetGenImage } from '#/widgets/asset_gen_image'
import { Carousel } from '#/widgets/carousel/carousel'
import { VomoFailedLine } from '#/widgets/list_view/vomo_failed_widget'
import { TabBar } from '#/widgets/tab_bar'
import {
  giftListProvider,
  giftPageViewIndexProvider,
  giftPanelSelectedStateProvider,
  tabGiftListProvider,
} from './choice/gift_list'
import { selectedGiftProvider } from './choice/selected_gift'
import { DressUpFrame, GiftFrame } from './gift_frame'

interface Props {
  roomId: string
  /** Element of the gift panel. Previews of the gifts' animations open above this element. */
  panel: RefObject<HTMLElement | null>
  close: () => void
}

/** Endless carousel with the pages of all gifts, and their tabs above. */
export function VomoGiftSelector({ roomId, panel, close }: Props) {
  const { isLoading, error } = useWatch(tabGiftListProvider())
  const { giftList: pages, tabList, tabKeepIndex } = useWatch(giftListProvider())
  const page = useWatch(giftPageViewIndexProvider())
  const tab = useWatch(giftPanelSelectedStateProvider())
  const film = useWatch(selectedGiftProvider(roomId), (gift) => gift?.animationUrl)
  // Preloads the animation of the selected gift, so that it starts at once when the gift is sent.
  useEffect(() => {
    if (film) void VomoResLoader.load(film)
  }, [film])

  const show = (page: number | 'backpack') => giftPageViewIndexProvider().show(page)
  const openTab = (tab: number) => {
    show(tabKeepIndex[tab]!)
    selectedGiftProvider(roomId).defaultSelected()
  }
  const hasBackpack = pages.at(-1)?.isBackpack ?? false
  const shopTabs = hasBackpack ? tabList.slice(0, -1) : tabList
  const isInBackpack = pages[page]?.isBackpack ?? false
  const first = tabKeepIndex[tab] ?? 0
  const dots = (tabKeepIndex[tab + 1] ?? pages.length) - first
  return (
    <>
      <div className="flex h-44 items-center px-12">
        <TabBar
          tabs={shopTabs}
          index={isInBackpack ? -1 : tab}
          onIndexChange={openTab}
          className="h-full min-w-0 grow"
          tabClassName="h-full px-6 text-white/60 sp-12 aria-selected:font-bold aria-selected:text-white aria-selected:sp-14"
          mark="mb-6 h-3 w-8 rounded-full bg-white"
        />
        {hasBackpack && (
          <button
            aria-label={tr('Backpack')}
            aria-pressed={isInBackpack}
            className="reach flex h-full shrink-0 items-center gap-8 ps-10 opacity-70 aria-pressed:opacity-100"
            onClick={() => show('backpack')}
          >
            <i className="h-10 w-1 bg-white" />
            <AssetGenImage
              src="assets/images/icon_room_backpack.webp"
              className={`size-20 transition-transform ${isInBackpack ? '' : 'scale-90'}`}
            />
          </button>
        )}
      </div>
      <div className="mt-6 h-188">
        {pages.length > 0 ? (
          <Carousel index={page} onIndexChange={show} duration={250}>
            {pages.map((page, i) => (
              <GiftFramePage key={i} page={page} roomId={roomId} panel={panel} close={close} />
            ))}
          </Carousel>
        ) : isLoading ? (
          <div className={grid}>
            {Array.from({ length: 8 }, (_, i) => (
              <i key={i} className="m-4 size-82 rounded-w-14 bg-white/5" />
            ))}
          </div>
        ) : error === undefined ? (
          <Nothing />
        ) : (
          <div className="flex h-full items-center justify-center text-white/60">
            <VomoFailedLine onRetry={() => tabGiftListProvider().refresh()} />
          </div>
        )}
      </div>
      <div className="mt-4 mb-8 flex h-2 justify-center gap-8">
        {Array.from({ length: dots }, (_, i) => (
          <i
            key={i}
            className={`w-8 rounded-full transition-colors ${i === page - first ? 'bg-gold' : 'bg-white/50'}`}
          />
        ))}
      </div>
    </>
  )
}

const grid = 'mx-auto grid w-360 grid-cols-4 gap-y-4'

function GiftFramePage({ page, ...props }: Props & { page: TabGiftModel }) {
  if (!page.giftInfoDTOS?.length) return <Nothing />
  return (
    <div className={grid}>
      {page.giftInfoDTOS.map((gift) =>
        gift.isDressUp ? (
          <DressUpFrame key={gift.id} close={props.close} />
        ) : (
          <GiftFrame
            key={`${gift.id}_${gift.userBackpackId ?? 0}`}
            gift={gift}
            isOwned={page.isBackpack}
            roomId={props.roomId}
            panel={props.panel}
          />
        ),
      )}
    </div>
  )
}

const Nothing = () => (
  <div className="flex size-full flex-col items-center justify-center text-white/60 sp-12">
    <AssetGenImage src="assets/images/icAppNodata.webp" className="size-100" />
    {tr('theres nothing here')}
  </div>
)
