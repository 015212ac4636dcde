import { useState } from 'react'
import { formatNumberToThousands } from '#/extension/ex_int'
import type { GameBigWinShowModel, GameBigWinUser } from '#/model/home/game_big_win'
import { gameAlertBigWinControllerProvider } from '#/services/room_manager/big_win/game_alert_big_win_controller'
import { useWatch } from '#/state/use_state_object'
import { tr } from '#/utils/translate'
import { AssetGenImage } from '#/widgets/asset_gen_image'
import { VomoIconButton } from '#/widgets/buttons/vomo_icon_button'
import { VomoFailedLine } from '#/widgets/list_view/vomo_failed_widget'
import { VomoAvatarWidget } from '#/widgets/user/vomo_avatar'
import { VomoSpinner } from '#/widgets/vomo_spinner'
import { bigWinResultProvider } from './big_win_result'
import { GameAlertFrame, Pill, Prize } from './game_alert_frame'

/** Dialog with the winners of a big win, with arrows to switch between its rounds. */
export function GameAlertResultWidget({ show, close }: { show: GameBigWinShowModel; close: () => void }) {
  const info = show.gameBigWinInfoVO
  const [round, setRound] = useState(info?.curRound ?? 0)
  const results = bigWinResultProvider(info?.gameBigWinId ?? '', round)
  const { value: result, isLoading } = useWatch(results)
  const current = useWatch(gameAlertBigWinControllerProvider())?.curRound
  const winners = result?.winUserList ?? []
  const share = result?.bigWinUserVO?.bigWinCoins
  const arrow = (step: 1 | -1, isThere: boolean) => (
    <VomoIconButton
      icon={step < 0 ? 'assets/images/game_alert_left_arrow.webp' : 'assets/images/game_alert_right_arrow.webp'}
      label={tr(step < 0 ? 'Back' : 'Next')}
      matchTextDirection
      disabled={!isThere}
      className="size-14 disabled:opacity-30"
      onClick={() => setRound(round + step)}
    />
  )
  return (
    <GameAlertFrame show={show} close={close}>
      <Pill>
        {arrow(-1, round > 1)}
        {tr('rounds {}', round)}
        {arrow(1, round < (info?.winRoundCount ?? 0))}
      </Pill>
      <Prize show={show} />
      <p className="line-clamp-2 sp-14">
        {tr('{} people shared {} coins', info?.bigWinUsers ?? 0, formatNumberToThousands(info?.roundWinCoins ?? 0))}
      </p>
      {winners.length > 0 && (
        <div className="sp-12">
          <p className="font-bold">
            {share == null
              ? tr("Unfortunately, you didn't get any gold coins.")
              : tr('Congratulations on sharing {} gold coins.', formatNumberToThousands(share))}
          </p>
          <p className="opacity-80">{tr('The list only shows the top {}', winners.length)}</p>
        </div>
      )}
      <ol className="flex h-180 w-full shrink-0 flex-col gap-6 overflow-y-auto pt-8">
        {winners.map((winner, i) => (
          <Winner key={i} winner={winner} place={i} />
        ))}
        {!winners.length &&
          (isLoading ? (
            <VomoSpinner className="m-auto size-36" />
          ) : !result ? (
            <span className="m-auto">
              <VomoFailedLine onRetry={() => results.invalidate()} />
            </span>
          ) : (
            <AssetGenImage
              src={current === round ? 'assets/images/game_alert_ing.webp' : 'assets/images/game_alert_not_start.webp'}
              className="m-auto h-160"
            />
          ))}
      </ol>
    </GameAlertFrame>
  )
}

const Winner = ({ winner, place }: { winner: GameBigWinUser; place: number }) => (
  <li
    className={`relative flex shrink-0 items-center gap-8 rounded-w-10 p-6 text-start text-white sp-12 ${['bg-[#f45932]', 'bg-[#f46032]/80'][place] ?? 'bg-[#f46032]/50'}`}
  >
    {place === 0 && (
      <AssetGenImage src="assets/images/game_rank_crown_top_1.webp" className="absolute start-0 -top-8 size-20" />
    )}
    <b className="w-20 shrink-0 text-center">{place + 1}</b>
    <VomoAvatarWidget avatar={winner.avatar} size={36} />
    <div className="min-w-0 grow">
      <p dir="auto" className="truncate font-bold">
        {winner.nick}
      </p>
      <span className="flex items-center gap-4">
        <AssetGenImage src="assets/images/game_alert_win_icon.webp" className="h-14" />
        {formatNumberToThousands(winner.gameWinCoins ?? 0)}
      </span>
    </div>
    <span className="flex h-26 shrink-0 items-center gap-4 rounded-full bg-[#fff1d6] px-8 font-bold text-[#fe4441]">
      <AssetGenImage src="assets/images/game_alert_share_icon.webp" className="h-14" />
      {formatNumberToThousands(winner.bigWinCoins ?? 0)}
      <AssetGenImage src="assets/images/ic_others_coin.webp" className="size-14" />
    </span>
  </li>
)
