import { formatDurationFromSeconds, formatNumberToThousands } from '#/extension/ex_int'
import type { GameBigWinShowModel } from '#/model/home/game_big_win'
import { tr } from '#/utils/translate'
import { useSecondsLeft } from '#/widgets/use_countdown'
import { GameAlertFrame, Pill, Prize } from './game_alert_frame'

/** Dialog that announces a big win: when it begins, and how many coins can be won. */
export function GameAlertPreviewWidget({ show, close }: { show: GameBigWinShowModel; close: () => void }) {
  const info = show.gameBigWinInfoVO
  return (
    <GameAlertFrame show={show} close={close} hasGold>
      <Pill>
        {info?.nextStatusTime ? <Start time={info.nextStatusTime} /> : tr('After {} rounds', info?.afterRound ?? 0)}
      </Pill>
      <Prize show={show} />
      <dl className="flex items-center gap-8 font-bold sp-14 *:odd:rounded-w-8 *:odd:bg-[#7a3b10] *:odd:text-white *:odd:px-12 *:odd:py-6">
        <dd>{formatNumberToThousands(info?.roundWinCoins)}</dd>
        <dt>{tr('Coin/Round')}</dt>
        <dd>{info?.winRoundCount}</dd>
        <dt>{tr('Round', info?.winRoundCount ?? 0)}</dt>
      </dl>
    </GameAlertFrame>
  )
}

function Start({ time }: { time: number }) {
  const left = useSecondsLeft(time)
  return `${left ? tr('After') : ''} ${formatDurationFromSeconds(left)}`
}
