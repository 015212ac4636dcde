import { useEffect, useState } from 'react'
import { roomInfoDataProvider } from '#/services/room_manager/room_info_data'
import { isMe } from '#/services/state_manager/authentication_state'
import { userInfoProvider } from '#/services/state_manager/people/user_info'
import { useWatch } from '#/state/use_state_object'
import { tr } from '#/utils/translate'
import { AssetGenImage } from '#/widgets/asset_gen_image'
import { VomoRechargeCoinsAlter } from '#/widgets/gift_panel/vomo_recharge_coins_alter'

/**
 * Opens the dialog for buying coins: from the room's owner if they sell coins and aren't the user, otherwise from the
 * application. The button shrinks to an icon after 5 seconds.
 */
export function GameRechargeTab({ roomId }: { roomId: string }) {
  const owner = useWatch(roomInfoDataProvider(roomId)).value?.detailInfo.roomUid
  const seller = useWatch(owner ? userInfoProvider(owner) : undefined)?.value
  const [isOpen, setIsOpen] = useState(true)
  useEffect(() => {
    const timer = setTimeout(() => setIsOpen(false), 5000)
    return () => clearTimeout(timer)
  }, [])
  const recharge = () => {
    if (seller?.userBaseInfo.isCoiner && !isMe(owner)) void VomoRechargeCoinsAlter.showCoiner(seller)
    else void VomoRechargeCoinsAlter.show()
  }
  return (
    <button
      aria-label={tr('Recharge Discount')}
      className={`absolute end-0 top-1/2 flex h-40 items-center overflow-clip rounded-s-full bg-linear-to-r from-[#ff4f63] to-[#ff8a2e] ps-10 transition-[width] duration-500 ease-in-out rtl:bg-linear-to-l ${isOpen ? 'w-112' : 'w-40'}`}
      onClick={recharge}
    >
      {isOpen && (
        <span className="line-clamp-2 w-66 shrink-0 text-start font-medium leading-tight sp-10">
          {tr('Recharge Discount')}
        </span>
      )}
      <AssetGenImage src="assets/images/icon_function_gold_coin.webp" className="absolute end-4 size-28" />
    </button>
  )
}
