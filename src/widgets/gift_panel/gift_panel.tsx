import { useRef } from 'react'
import { envProvider } from '#/config/env'
import { UNKNOWN } from '#/extension/ex_int'
import { router } from '#/router/app_router'
import { MeHomePageRoute } from '#/router/routes'
import { meWallerDataProvider } from '#/services/payment/me_waller_data'
import { authenticationUIDProvider } from '#/services/state_manager/authentication_state'
import { useWatch } from '#/state/use_state_object'
import { LinkHandle } from '#/utils/links/link_handle'
import { tr, translation } from '#/utils/translate'
import { AssetGenImage } from '#/widgets/asset_gen_image'
import { VomoIconButton } from '#/widgets/buttons/vomo_icon_button'
import { VomoNetworkImage } from '#/widgets/network_image'
import { RoomBindPhoneTips } from '#/widgets/room_bind_phone_tips'
import { giftAudienceProvider } from './choice/gift_receivers'
import { selectedGiftProvider } from './choice/selected_gift'
import { GiftSendButton } from './gift_send_button'
import { GiftTargetSelectorButton } from './gift_target_selector_button'
import { GiftTargetUser } from './gift_target_user'
import { VomoFirstGiftPackAlter } from './vomo_first_gift_pack_alter'
import { VomoGiftSelector } from './vomo_gift_selector'

interface Props {
  roomId: string
  /** Id of the user who gets the gift. If undefined, the sender chooses the receivers in the panel. */
  uid: number | undefined
  close: () => void
}

/** Sheet in which the user chooses a gift, how many to send, and the receivers. */
export function GiftPanel({ roomId, uid, close }: Props) {
  const panel = useRef<HTMLDivElement>(null)
  const purse = useWatch(meWallerDataProvider()).value
  const audience = useWatch(giftAudienceProvider(roomId))
  const canReceive = uid !== undefined || audience !== 0

  const openGiftWall = () => {
    close()
    const userUid = authenticationUIDProvider().value ?? 0
    void router.push(MeHomePageRoute({ userUid, isPopChat: false, isScrollGiftWall: true }))
  }
  const openWallet = () => {
    close()
    LinkHandle.openOwnPage(envProvider().state.walletUrl)
  }
  const openFirstPack = () => {
    close()
    VomoFirstGiftPackAlter.show()
  }
  return (
    <div className="w-full text-white">
      <VomoGiftBanner roomId={roomId} close={close} />
      <div ref={panel} className="overflow-clip rounded-t-w-24 bg-black pb-safe">
        <div className="flex h-44 items-center gap-10 border-white/10 border-b-[0.5px] ps-16 pe-10">
          <div className="flex min-w-0 grow">
            {uid ? (
              <GiftTargetUser roomId={roomId} uid={uid} />
            ) : (
              canReceive && <GiftTargetSelectorButton roomId={roomId} />
            )}
          </div>
          <VomoIconButton
            icon="assets/images/ic_giftwall_enter.webp"
            label={tr('Gift Wall')}
            className="size-32"
            onClick={openGiftWall}
          />
        </div>
        <div className="relative">
          <VomoGiftSelector roomId={roomId} panel={panel} close={close} />
          <div className="absolute inset-x-0 -bottom-12 z-1">
            <RoomBindPhoneTips hasPointer />
          </div>
        </div>
        <div className="flex h-44 items-center gap-4 px-16">
          <button className="flex min-w-0 items-center gap-4" onClick={openWallet}>
            <AssetGenImage
              src="assets/images/ic_others_coin.webp"
              alt={tr('Coin balance')}
              className="size-18 shrink-0"
            />
            <span className="truncate font-semibold sp-14">{purse?.coin ?? UNKNOWN}</span>
            <AssetGenImage
              src="assets/images/ic_outline_morearrow.webp"
              className="size-18 shrink-0 text-white/60"
              isTinted
              matchTextDirection
            />
          </button>
          {purse?.isFirst && (
            <button className="shrink-0" aria-label={tr('First-time Recharge')} onClick={openFirstPack}>
              <AssetGenImage
                src={`assets/images/first_gift_pack_${translation.state.language}.webp`}
                className="h-28 w-83"
              />
            </button>
          )}
          <div className={`ms-auto ${canReceive ? '' : 'opacity-50'}`}>
            <GiftSendButton roomId={roomId} uid={uid} close={close} />
          </div>
        </div>
      </div>
    </div>
  )
}

/**
 * Banner of the selected gift, above the panel. A tap opens its link. If the gift has no banner, the same area is an
 * invisible button that closes the panel.
 */
function VomoGiftBanner({ roomId, close }: { roomId: string; close: () => void }) {
  const gift = useWatch(selectedGiftProvider(roomId))
  const open = () => {
    if (gift?.banner && !gift.jumpLink) return
    close()
    if (gift?.banner && gift.jumpLink) LinkHandle.openUrl(gift.jumpLink)
  }
  return (
    <button className="block h-44 w-full" aria-label={gift?.banner ? gift.name : tr('Close')} onClick={open}>
      {gift?.banner && <VomoNetworkImage src={gift.banner} error={null} width={375} height={44} loading="eager" />}
    </button>
  )
}
