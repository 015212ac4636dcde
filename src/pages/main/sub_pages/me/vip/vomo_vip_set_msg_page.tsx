import type { VipInvisibletor } from '#/model/me/vip_setting'
import { vipSetProvider } from '#/pages/main/sub_pages/me/vip_set'
import { router } from '#/router/app_router'
import { VomoVipPageRoute } from '#/router/routes'
import { act } from '#/services/actions'
import { myUserInfoProvider } from '#/services/state_manager/my_user_info'
import { useWatch } from '#/state/use_state_object'
import { GlobalTextDecoration } from '#/utils/global_text_decoration'
import { tr } from '#/utils/translate'
import { AssetGenImage } from '#/widgets/asset_gen_image'
import { VomoCustomSwitch } from '#/widgets/buttons/vomo_custom_switch'
import { Loaded } from '#/widgets/list_view/loaded'
import { VomoCommonBGView } from '#/widgets/vomo_common_bg_view'
import { VomoSimpleAppBar } from '#/widgets/vomo_simple_app_bar'

/**
 * Settings with which VIPs stay invisible when they enter rooms or visit profiles. Each one needs a certain VIP level.
 */
export function VomoVipSetMsgPage() {
  const settings = vipSetProvider(0)
  return (
    <VomoCommonBGView>
      <VomoSimpleAppBar titleStr={tr('VIP')} />
      <div className="flex min-h-0 grow flex-col divide-y divide-white/10 overflow-y-auto">
        <p className="px-16 py-16 font-semibold text-white/90 sp-14">{tr('VIP4-VIP6 Coming Soon')}</p>
        <Loaded of={settings}>
          {(set) => (
            <>
              <Setting setting={set.invisibleEnter} />
              <Setting setting={set.invisibleVisitor} />
            </>
          )}
        </Loaded>
      </div>
    </VomoCommonBGView>
  )
}

const change = ({ id }: VipInvisibletor, isOpen: boolean) =>
  act(`vip_setting ${id}`, [id, isOpen], (...change) => vipSetProvider(0).editVipSet(...change))

function Setting({ setting }: { setting: VipInvisibletor }) {
  const level = useWatch(myUserInfoProvider()).value?.userBaseInfo.userLevel?.vipLevel ?? 0
  const { arName, enName, limitLevel, open } = setting
  const name = GlobalTextDecoration.toggle(arName, enName)
  const row = 'flex min-h-68 items-center justify-between gap-16 px-16 py-8 text-start'
  const words = (line: string) => (
    <span className="min-w-0">
      <span className="block truncate font-semibold text-white/90 sp-14">{name}</span>
      <span className="mt-4 block text-[#edad3e] sp-12">{line}</span>
    </span>
  )
  return level < limitLevel ? (
    <button className={row} onClick={() => router.push(VomoVipPageRoute({ initIndex: limitLevel - 1 }))}>
      {words(tr('VIP{} or higher can unlock this function', limitLevel))}
      <AssetGenImage
        src="assets/images/ic_outline_morearrow_vip.webp"
        isTinted
        matchTextDirection
        className="size-16 shrink-0 text-[#edad3e]"
      />
    </button>
  ) : (
    <div className={row}>
      {words(tr('VIP{}', limitLevel))}
      <VomoCustomSwitch label={name} value={open} onChanged={(value) => change(setting, value)} />
    </div>
  )
}
