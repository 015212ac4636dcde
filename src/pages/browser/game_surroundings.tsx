import { useEffect, useState } from 'react'
import { roomInfoDataProvider } from '#/services/room_manager/room_info_data'
import { authenticationUIDProvider } from '#/services/state_manager/authentication_state'
import { userInfoProvider } from '#/services/state_manager/people/user_info'
import { useWatch } from '#/state/use_state_object'
import { LinkHandle } from '#/utils/links/link_handle'
import { MINUTE } from '#/utils/time'
import { tr } from '#/utils/translate'
import { waitUnlessAborted } from '#/utils/wait'
import { AssetGenImage } from '#/widgets/asset_gen_image'
import { VomoIconButton } from '#/widgets/buttons/vomo_icon_button'
import { VomoRechargeCoinsAlter } from '#/widgets/gift_panel/vomo_recharge_coins_alter'
import { VomoAvatarWidget } from '#/widgets/user/vomo_avatar'

/** The area above a game: an invitation by the room's owner, and buttons for support, invitations and coins. */
export function GameSurroundings({ roomId }: { roomId: string }) {
  const room = useWatch(roomId ? roomInfoDataProvider(roomId) : undefined)?.value
  const owner = useWatch(room ? userInfoProvider(room.detailInfo.roomUid) : undefined)?.value
  const { value: me } = useWatch(authenticationUIDProvider())
  const isSeller = owner?.userBaseInfo.isCoiner && owner.userBaseInfo.uid !== me
  const [isInvited, setIsInvited] = useState(true)
  return (
    <div className="relative isolate flex h-81 shrink-0 flex-col justify-end gap-4 pb-6 text-white">
      {owner && isInvited && (
        <div className="flex grow items-center gap-8 px-16">
          <AssetGenImage src="assets/images/invite_play_game.webp" className="absolute inset-0 -z-1 size-full" />
          <VomoAvatarWidget avatar={owner.userBaseInfo.avatar} gender={owner.userBaseInfo.gender} size={37} />
          <p className="grow truncate sp-12">{tr('{} invites you to play games', owner.userBaseInfo.nick)}</p>
          <VomoIconButton
            icon="assets/images/ic_outline_close.webp"
            label={tr('Close')}
            className="size-20"
            onClick={() => setIsInvited(false)}
          />
        </div>
      )}
      <div className="flex items-center justify-end gap-8 px-12">
        <VomoIconButton
          icon="assets/images/game_square_customer_service.webp"
          label={tr('Customer service')}
          className="size-28"
          onClick={LinkHandle.openCustomerService}
        />
        <Invitation />
        <button
          dir="ltr"
          className="flex h-28 w-95 items-center bg-size-[100%_100%] ps-28 text-start leading-tight font-medium sp-10"
          style={{ backgroundImage: 'url(assets/images/icon_game_b_recharge_off.webp)' }}
          onClick={() => void (isSeller ? VomoRechargeCoinsAlter.showCoiner(owner) : VomoRechargeCoinsAlter.show())}
        >
          {tr('Recharge Discount')}
        </button>
      </div>
    </div>
  )
}

/** Button to invite friends. After 30 seconds, it shows for a minute that the user can earn coins with it. */
function Invitation() {
  const [isWide, setIsWide] = useState(false)
  useEffect(() => {
    const gone = new AbortController()
    void (async () => {
      await waitUnlessAborted(gone.signal, 30_000)
      setIsWide(true)
      await waitUnlessAborted(gone.signal, MINUTE)
      setIsWide(false)
    })()
    return () => gone.abort()
  }, [])
  return (
    <button
      aria-label={tr('Get coins freely to play game')}
      className={`relative flex h-28 items-center gap-4 rounded-w-14 bg-linear-to-r from-[#7b2ff7] to-[#c04bf2] px-6 text-start transition-[width] duration-500 ease-in-out ${isWide ? 'w-140' : 'w-74'}`}
      onClick={() => LinkHandle.shareInvite('lobby')}
    >
      <AssetGenImage src="assets/images/game_square_share_invite.webp" className="size-24" />
      {isWide && (
        <span className="line-clamp-2 w-80 bg-golden bg-clip-text leading-tight font-bold text-transparent sp-10">
          {tr('Get coins freely to play game')}
        </span>
      )}
      <AssetGenImage src="assets/images/invite_share_coins.webp" className="absolute -end-4 -top-6 h-18" />
    </button>
  )
}
