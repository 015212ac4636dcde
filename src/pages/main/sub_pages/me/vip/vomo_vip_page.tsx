import { type CSSProperties, memo, useState } from 'react'
import { envProvider } from '#/config/env'
import type { AssetImage } from '#/gen/assets'
import type { VipModel } from '#/model/me/vip'
import { PrivilegeGrid } from '#/pages/main/sub_pages/me/aristocracy/privilege_grid'
import { RankBackgrounds } from '#/pages/main/sub_pages/me/aristocracy/rank_backgrounds'
import { RankEmblem } from '#/pages/main/sub_pages/me/aristocracy/rank_emblem'
import { VomoPrivilegePreview } from '#/pages/main/sub_pages/me/aristocracy/vomo_privilege_preview'
import { router } from '#/router/app_router'
import { VomoVipBillPageRoute, VomoVipSetMsgPageRoute } from '#/router/routes'
import { myUserInfoProvider } from '#/services/state_manager/my_user_info'
import { useWatch } from '#/state/use_state_object'
import { LinkHandle } from '#/utils/links/link_handle'
import { tr } from '#/utils/translate'
import { AssetGenImage } from '#/widgets/asset_gen_image'
import { VomoIconButton } from '#/widgets/buttons/vomo_icon_button'
import { PageMarks } from '#/widgets/carousel/page_marks'
import { Loaded } from '#/widgets/list_view/loaded'
import { TabPager } from '#/widgets/tab_pager'
import { VomoSimpleAppBar } from '#/widgets/vomo_simple_app_bar'
import { VipGifts } from './vip_gifts'
import { VipHeaderCard } from './vip_header_card'
import { vipInfoProvider } from './vip_info'
import { VipPurchasePanel } from './vip_purchase_panel'

const levels = [1, 2, 3, 4, 5, 6] as const
const backgrounds = levels.map((level) => `assets/images/vip${level}_top_bg.webp` as const)
const headers = levels.map((level) => `assets/images/vip${level}_center_top_card_bg.webp` as const)

/**
 * VIP page, with the privileges of each level and the prices. `initIndex` is the index of the level to show first. If
 * it is 0, the page starts with the user's own level.
 */
export function VomoVipPage({ initIndex = 0 }: { initIndex?: number }) {
  const vip = useWatch(vipInfoProvider())
  const level = useWatch(myUserInfoProvider()).value?.userBaseInfo.userLevel?.vipLevel ?? 0
  const [chosen, choose] = useState<number>()
  const offered = vip.value?.vipInfos.length || levels.length // the server may not offer all levels yet
  const index = Math.min(chosen ?? Math.max(0, initIndex || level - 1), offered - 1)
  return (
    <div className="relative isolate flex size-full flex-col bg-black text-white">
      <RankBackgrounds pictures={backgrounds} index={index} className="top-0 -z-1 w-full" />
      <VomoSimpleAppBar titleStr={tr('VIP Center')} noNeedBg actions={<Actions />} />
      <div className="flex min-h-0 grow flex-col overflow-y-auto *:shrink-0">
        <div className="relative mx-16">
          <RankBackgrounds pictures={headers} index={index} className="inset-0 size-full rtl:-scale-x-100" />
          <VipHeaderCard vip={vip.value} />
        </div>
        <Loaded of={vipInfoProvider()} part={({ vipInfos }) => vipInfos}>
          {(infos) => (
            <div className="relative">
              <VipGifts level={vip.value?.userVipInfo?.level ?? 0} />
              <TabPager index={index} onIndexChange={choose}>
                {infos.map((info) => (
                  <VipItemBoxWidget key={info.level} vip={info} />
                ))}
              </TabPager>
              <PageMarks count={infos.length} index={index} className="absolute inset-x-0 top-204" />
            </div>
          )}
        </Loaded>
      </div>
      {vip.value && <VipPurchasePanel vip={vip.value} />}
    </div>
  )
}

function Actions() {
  const action = (icon: AssetImage, label: string, onTap: () => void) => (
    <VomoIconButton icon={icon} label={label} className="size-22" onClick={onTap} />
  )
  return (
    <div className="flex gap-14">
      {action('assets/images/ic_outline_setting.webp', tr('Setting'), () => router.push(VomoVipSetMsgPageRoute()))}
      {action('assets/images/ic_outline_order.webp', tr('Details'), () => router.push(VomoVipBillPageRoute()))}
      {action('assets/images/ic_outline_rules.webp', tr('Rules'), () =>
        LinkHandle.openUrl(`${envProvider().state.webRootUrl}/h5-statics/vipRules.html`),
      )}
    </div>
  )
}

/** CSS variables with the colours of the cards that explain a privilege. */
const colors = {
  '--line': '#eab96c',
  '--fill': '#2a1b10',
  '--from': '#eab96c',
  '--to': '#ffecce',
} as CSSProperties

const VipItemBoxWidget = memo(({ vip }: { vip: VipModel }) => {
  const { level, iconUrl, showIconUrl, number, total, privilegeInfoVOS: privileges } = vip
  const panel = levels[Math.min(level, levels.length) - 1] ?? 1
  return (
    <>
      <RankEmblem icon={iconUrl} film={showIconUrl?.endsWith('mp4') ? showIconUrl : null} />
      <section className="relative mx-12 mt-20 flex flex-col items-center pb-24">
        <AssetGenImage src={`assets/images/privilege_top_bg_vip${panel}.webp`} className="absolute top-0 w-full" />
        <h2 className="relative flex h-56 items-center gap-8 font-semibold text-gold-light sp-16">
          <AssetGenImage src="assets/images/privilege_left.webp" matchTextDirection className="h-12" />
          {tr('Privilege ({}/{})', number, total)}
          <AssetGenImage src="assets/images/privilege_right.webp" matchTextDirection className="h-12" />
        </h2>
        <PrivilegeGrid
          of={privileges}
          onTap={(privilege) =>
            VomoPrivilegePreview.show(privileges, privilege, {
              colors,
              background: 'assets/images/vip_center_top_bg_pre.webp',
            })
          }
        />
      </section>
    </>
  )
})
