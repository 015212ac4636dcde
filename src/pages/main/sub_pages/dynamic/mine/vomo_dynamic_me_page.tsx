import { useState } from 'react'
import { authenticationUIDProvider } from '#/services/state_manager/authentication_state'
import { myUserInfoProvider } from '#/services/state_manager/my_user_info'
import { useWatch } from '#/state/use_state_object'
import { tr } from '#/utils/translate'
import { AssetGenImage } from '#/widgets/asset_gen_image'
import { VomoNetworkImage } from '#/widgets/network_image'
import { TabBar } from '#/widgets/tab_bar'
import { TabPager } from '#/widgets/tab_pager'
import { VomoAvatarWidget } from '#/widgets/user/vomo_avatar'
import { VomoNikeTextWidget } from '#/widgets/user/vomo_nike_text_widget'
import { VomoSimpleAppBar } from '#/widgets/vomo_simple_app_bar'
import { DynamicMemoriesTabView } from './dynamic_memories_tab_view'
import { DynamicUpdatesTabView } from './dynamic_updates_tab_view'

/** Page with the signed-in user's own posts. */
export function VomoDynamicMePage() {
  const [tab, setTab] = useState(0)
  const uid = useWatch(authenticationUIDProvider()).value ?? 0
  const user = useWatch(myUserInfoProvider()).value?.userBaseInfo
  return (
    <div className="relative isolate flex size-full flex-col overflow-clip bg-page text-white">
      <AssetGenImage
        src="assets/images/common_header_bg.webp"
        className="absolute inset-0 -z-1 size-full object-cover"
      />
      <div className="absolute inset-x-0 top-0 -z-1 h-280 overflow-clip">
        <VomoNetworkImage src={user?.avatar} width={375} height={280} error={null} />
        <i className="absolute inset-0 bg-linear-to-b from-black/70 via-black/70 to-page" />
      </div>
      <VomoSimpleAppBar titleStr={tr('Dynamic')} noNeedBg />
      <div className="relative flex shrink-0 flex-col items-center gap-8 pt-8 pb-24">
        <VomoAvatarWidget avatar={user?.avatar} gender={user?.gender} frame={user?.avatarWidget} size={76} />
        <VomoNikeTextWidget colors={user?.userLevel?.vipColor} className="max-w-343 truncate font-semibold sp-20">
          {user?.nick}
        </VomoNikeTextWidget>
      </div>
      <TabBar
        tabs={[tr('Memories'), tr('My Updates')]}
        index={tab}
        onIndexChange={setTab}
        className="h-44 gap-24 px-16"
        tabClassName="h-full text-white/60 sp-16 aria-selected:font-semibold aria-selected:text-white aria-selected:sp-18"
        mark="h-3 w-15 rounded-full bg-[#17ebad]"
      />
      <TabPager index={tab} onIndexChange={setTab} canSwipe={false}>
        <DynamicMemoriesTabView uid={uid} />
        <DynamicUpdatesTabView uid={uid} />
      </TabPager>
    </div>
  )
}
