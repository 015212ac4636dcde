import type { AssetImage } from '#/gen/assets'
import type { RocketGameModel } from '#/model/room/rocket_game'
import { openRocketPage } from '#/services/room_manager/rocket/open_rocket_page'
import { roomRocketControllerProvider } from '#/services/room_manager/rocket/room_rocket_controller'
import { useThrottledWatch } from '#/state/use_state_object'
import { clamp } from '#/utils/numbers'
import { tr } from '#/utils/translate'
import { AssetGenImage } from '#/widgets/asset_gen_image'

function iconOf({ showStatus, look }: RocketGameModel): AssetImage {
  if (showStatus === 2 || showStatus === 3) return `assets/images/big_rocket_status${showStatus}_lv${look}.webp`
  return `assets/images/big_rocket_status1_lv${(showStatus ?? 1) === 1 ? look : 1}.png`
}

/** Shows the room's rocket and how full its tank is. A tap opens the rocket's page. */
export function RocketGameBannerItem({ roomId }: { roomId: string }) {
  const { value: { rocketInfo: rocket, rocketUrl } = {} } = useThrottledWatch(roomRocketControllerProvider(roomId))
  if (!rocket) return null
  const fuel = clamp(rocket.progress ?? 0, 0, 1)
  return (
    <button aria-label={tr('Rocket')} className="block size-48" onClick={() => openRocketPage(rocketUrl, roomId)}>
      <AssetGenImage src={iconOf(rocket)} className="size-full object-contain" />
      <span
        dir="ltr"
        className="absolute inset-x-0 bottom-0 h-5 overflow-clip rounded-full border-[0.4px] border-[#354fa6] bg-[#291c79]"
      >
        <i
          className="block h-full overflow-clip rounded-full bg-linear-to-r from-[#f9c926] to-[#ed8a23] transition-[translate] duration-300 [[inert]_&]:transition-none"
          style={{ translate: `${100 * (fuel - 1)}%` }}
        >
          {rocket.isAboutToStart && (
            <AssetGenImage src="assets/images/big_rocket_progress.webp" className="h-5 w-48 max-w-none" />
          )}
        </i>
      </span>
    </button>
  )
}
