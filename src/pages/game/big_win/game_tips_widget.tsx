import { formatNumberToThousands } from '#/extension/ex_int'
import type { RoomLobbyBigWinPushModel } from '#/model/home/game_big_win'
import {
  BigWinStatus,
  gameAlertBigWinControllerProvider,
} from '#/services/room_manager/big_win/game_alert_big_win_controller'
import { useWatch } from '#/state/use_state_object'
import { tr } from '#/utils/translate'
import { AssetGenImage } from '#/widgets/asset_gen_image'
import { BLUR, VomoNetworkImage } from '#/widgets/network_image'

/** The icon of a game with a golden halo. */
export const GameIcon = ({ icon, className = '' }: { icon: string | null | undefined; className?: string }) => (
  <span className={`relative grid size-54 shrink-0 place-items-center ${className}`}>
    <AssetGenImage src="assets/images/game_golden_halo.webp" className="absolute inset-0 size-full" />
    <VomoNetworkImage src={icon} size={44} blurHash={BLUR} className="rounded-full" />
  </span>
)

interface Props {
  model: RoomLobbyBigWinPushModel
  /** Whether to show the user's own share instead of the total prize, once they have won. */
  showResult?: boolean
}

/** Card that announces a big win, with the game's icon and the prize. */
export function GameTipsWidget({ model, showResult }: Props) {
  const current = useWatch(gameAlertBigWinControllerProvider())
  const won = showResult && current?.status === BigWinStatus.shared ? current.userWinCoins : null
  return (
    <div className="relative isolate flex h-80 w-full items-center gap-12 ps-20 text-start">
      <AssetGenImage
        src="assets/images/game_coming_bg.webp"
        matchTextDirection
        className="absolute inset-0 -z-1 size-full"
      />
      <GameIcon icon={model.gameIcon} />
      <p className="line-clamp-2 w-188 font-bold whitespace-pre-line text-white [paint-order:stroke] [-webkit-text-stroke:2px_#7a3b10] sp-14">
        {won === null
          ? tr('{} is coming. \n share {} coins', tr('Big prize'), formatNumberToThousands(model.bigWinTotalCoins ?? 0))
          : tr('Congratulations on sharing {} gold coins', won)}
      </p>
    </div>
  )
}
