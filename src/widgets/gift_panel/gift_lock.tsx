import type { AristocracyInfo, GiftModel, VipInfo } from '#/model/gift/gift'
import type { UserLevel } from '#/model/me/user_details'
import { overlay } from '#/overlay/overlay'
import { router } from '#/router/app_router'
import { AristocracyPageRoute, VomoVipPageRoute } from '#/router/routes'
import { GlobalTextDecoration } from '#/utils/global_text_decoration'
import { tr } from '#/utils/translate'
import { VomoIconButton } from '#/widgets/buttons/vomo_icon_button'
import { VomoNetworkImage } from '#/widgets/network_image'

/** Rank that the user needs for a gift but doesn't have, and the page where they can get it. */
interface Lock {
  info: AristocracyInfo | VipInfo
  page: string
}

export function lockOf(gift: GiftModel, level: UserLevel | null | undefined): Lock | undefined {
  const { aristocracyInfo: noble, vipInfo: vip } = gift
  if (noble && (level?.aristocracyLevel ?? 0) < noble.aristocracyLevel)
    return { info: noble, page: AristocracyPageRoute({ initialIndex: noble.aristocracyLevel - 1 }) }
  if (vip && (level?.vipLevel ?? 0) < vip.vipLevel)
    return { info: vip, page: VomoVipPageRoute({ initIndex: vip.vipLevel - 1 }) }
}

export const showLock = (lock: Lock) => void overlay.show((close) => <LessThanTipDialog {...lock} close={close} />)

function LessThanTipDialog({ info, page, close }: Lock & { close: () => void }) {
  const name = GlobalTextDecoration.toggle(info.arName, info.enName, { tr: info.trName, id: info.idName })
  const open = () => {
    close()
    router.go(page)
  }
  return (
    <div className="relative flex w-295 flex-col items-center gap-10 rounded-w-24 bg-white py-30 text-black">
      <VomoIconButton
        icon="assets/images/ic_outline_close.webp"
        label={tr('Close')}
        className="absolute! top-12 right-12 size-24"
        onClick={close}
      />
      <VomoNetworkImage src={info.icon} size={150} fit="contain" error={null} />
      <h2 className="line-clamp-3 px-16 text-center font-semibold sp-14">
        {tr('Unable to send,this gift requires Noble tier {} or above', name)}
      </h2>
      <button className="h-56 w-263 rounded-w-28 bg-black font-semibold text-white sp-16" onClick={open}>
        {tr('Immediately open the noble')}
      </button>
    </div>
  )
}
