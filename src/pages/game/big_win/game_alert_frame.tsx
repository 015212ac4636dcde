import type { ReactNode } from 'react'
import { formatNumberToThousands } from '#/extension/ex_int'
import type { GameBigWinShowModel } from '#/model/home/game_big_win'
import { GameBrowserPage } from '#/utils/links/game_browser_page'
import { tr } from '#/utils/translate'
import { AssetGenImage } from '#/widgets/asset_gen_image'
import { VomoIconButton } from '#/widgets/buttons/vomo_icon_button'
import { GameIcon, GameTipsWidget } from './game_tips_widget'

interface Props {
  show: GameBigWinShowModel
  close: () => void
  /** Whether to show a pile of gold above the button. */
  hasGold?: boolean
  children: ReactNode
}

/** Frame for a dialog about a big win, with the game's name and the button to play it. */
export function GameAlertFrame({ show, close, hasGold, children }: Props) {
  const info = show.gameBigWinInfoVO
  const play = () => {
    close()
    GameBrowserPage.showGameBrowser(info?.gameUrl ?? '')
  }
  return (
    <div className="flex max-h-full w-full flex-col items-center gap-8 px-10 text-white">
      <GameTipsWidget model={show.toPush()} />
      <div className="relative isolate flex min-h-0 w-full flex-col items-center gap-10 overflow-y-auto p-16 text-center text-[#7a3b10]">
        <AssetGenImage src="assets/images/game_alert_bg.webp" className="absolute inset-0 -z-1 size-full" />
        {children}
        {hasGold && <AssetGenImage src="assets/images/game_gold_big.webp" className="h-154 w-204 shrink-0" />}
        <button
          className="relative isolate flex h-85 w-307 shrink-0 items-center gap-8 ps-16 transition-[scale] active:scale-97"
          onClick={play}
        >
          <AssetGenImage src="assets/images/game_alert_button_bg.webp" className="absolute inset-0 -z-1 size-full" />
          <GameIcon icon={info?.gameIcon} />
          <span className="line-clamp-2 max-w-180 text-start leading-tight font-bold text-white [paint-order:stroke] [-webkit-text-stroke:3px_#a3350b] sp-20">
            {tr('Share prize')}
          </span>
        </button>
        <p className="sp-12">{tr('Only the winner can share the grand prize')}</p>
      </div>
      <VomoIconButton
        icon="assets/images/game_alert_close.webp"
        label={tr('Close')}
        className="size-50"
        onClick={() => close()}
      />
    </div>
  )
}

/** The number of coins that all winners share. */
export const Prize = ({ show }: { show: GameBigWinShowModel }) => (
  <p className="w-full rounded-w-8 bg-linear-to-r from-[#ff9a1f] to-[#ff5e1f] py-6 font-bold text-white [paint-order:stroke] [-webkit-text-stroke:2px_#a3350b] sp-16">
    {tr('Divide {} coins', formatNumberToThousands(show.gameBigWinInfoVO?.bigWinTotalCoins ?? 0))}
  </p>
)

export const Pill = ({ children }: { children: ReactNode }) => (
  <div className="flex h-32 items-center gap-16 rounded-full bg-[#fff1d6] px-20 font-bold text-[#fe4441] sp-16">
    {children}
  </div>
)
