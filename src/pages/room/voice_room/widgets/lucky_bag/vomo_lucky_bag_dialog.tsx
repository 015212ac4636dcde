import { useState } from 'react'
import type { LuckyBagConfig } from '#/model/room/lucky'
import { type Close, overlay } from '#/overlay/overlay'
import { meWallerDataProvider } from '#/services/payment/me_waller_data'
import { luckyBagConfigControllerProvider } from '#/services/room_manager/lucky_bag/lucky_bag_config_controller'
import { useWatch } from '#/state/use_state_object'
import { GlobalTextDecoration } from '#/utils/global_text_decoration'
import { tr } from '#/utils/translate'
import { AssetGenImage } from '#/widgets/asset_gen_image'
import { VomoIconButton } from '#/widgets/buttons/vomo_icon_button'
import { VomoNetworkImage } from '#/widgets/network_image'
import { TabBar } from '#/widgets/tab_bar'
import { TabPager } from '#/widgets/tab_pager'
import { LuckyBagEditor } from './lucky_bag_editor'
import { showLuckyBagSheet } from './lucky_bag_sheet'

/**
 * Opens the sheet in which the user sends a lucky bag to the room: coins that others can get when its countdown ends.
 */
export function showLuckyBag(roomId: string): void {
  luckyBagConfigControllerProvider(roomId).refresh()
  meWallerDataProvider().refresh()
  void overlay.show((close) => <VomoLuckyBagDialog roomId={roomId} close={close} />, {
    alignment: 'bottom',
    tag: 'LuckyBagDialog',
    label: tr('Lucky Box'),
  })
}

function showRules(config: LuckyBagConfig | undefined) {
  const url = GlobalTextDecoration.isRightToLeft ? config?.rulesUrlAr : config?.rulesUrlEn
  showLuckyBagSheet(tr('Rules'), 'h-500', () => (
    <div className="min-h-0 grow overflow-y-auto px-16">
      <VomoNetworkImage src={url} width={343} />
    </div>
  ))
}

function VomoLuckyBagDialog({ roomId, close }: { roomId: string; close: Close<void> }) {
  const { value: config } = useWatch(luckyBagConfigControllerProvider(roomId))
  const [tab, setTab] = useState(0)
  return (
    <div className="flex h-701 max-h-full w-full flex-col overflow-clip rounded-t-w-24 bg-linear-to-b from-[#a1341a] to-[#3a1208] to-50% pb-safe text-white">
      <header className="relative flex h-110 shrink-0 items-center justify-center gap-12">
        <AssetGenImage src="assets/images/ic_lucky_bag.webp" className="size-80" />
        <h2 className="font-bold text-gold-light sp-24">{tr('Lucky Box')}</h2>
        <VomoIconButton
          icon="assets/images/ic_outline_rules.webp"
          label={tr('Rules')}
          className="size-24"
          onClick={() => showRules(config)}
        />
      </header>
      <TabBar
        tabs={[tr('Room'), tr('World')]}
        index={tab}
        onIndexChange={setTab}
        className="mx-auto rounded-full bg-black/25 p-3"
        tabClassName="h-32 w-120 text-white/70 sp-14 aria-selected:font-semibold aria-selected:text-[#6e1f0c]"
        mark="size-full rounded-full bg-linear-to-r from-[#ffe27a] to-[#ff9d3c]"
      />
      <TabPager index={tab} onIndexChange={setTab} canSwipe={false}>
        {(['room', 'world'] as const).map((scope, mode) => {
          const content = config?.[scope]
          return (
            <div key={scope} className="flex min-h-0 grow flex-col">
              {content && <LuckyBagEditor roomId={roomId} mode={mode} content={content} close={close} />}
            </div>
          )
        })}
      </TabPager>
    </div>
  )
}
