import { formatCoin } from '#/extension/ex_int'
import type { FunctionGameRecordListModel } from '#/model/room/function_game'
import { VomoGameMicAreaModelType } from '#/services/room_manager/mic_area/room_mic_area_state_controller'
import { GameBrowserPage } from '#/utils/links/game_browser_page'
import { tr } from '#/utils/translate'
import { AssetGenImage } from '#/widgets/asset_gen_image'
import { VomoCustomLoaderNetworkImage } from '#/widgets/network_image'
import { VomoAvatarWidget } from '#/widgets/user/vomo_avatar'

interface Props {
  game: number | null
  win: Pick<FunctionGameRecordListModel, 'avatar' | 'nick' | 'win' | 'icon'> & { gameUrl?: string | null }
  /** Index among the wins that arrived together. Each one slides in 250 ms after the one before. */
  turn?: number
}

/**
 * A row about a win in a game: the user and the number of coins. It slides in. If the win has a `gameUrl`, a tap on the
 * coins opens that game.
 */
export function GameRecordRow({ game, win: { avatar, nick, win, icon, gameUrl }, turn = 0 }: Props) {
  const background =
    game === VomoGameMicAreaModelType.gameMining ? 'from-[#ff7700b3] to-[#ffea0038]' : 'from-[#ff4ee6b3] to-[#ff388838]'
  const Prize = gameUrl ? 'button' : 'span'
  return (
    <div
      className={`flex h-34 shrink-0 items-center gap-8 rounded-full bg-linear-to-r px-3 transition duration-300 sp-12 starting:translate-x-full rtl:starting:-translate-x-full starting:opacity-0 ${background}`}
      style={{ transitionDelay: `${250 * turn}ms` }}
    >
      <VomoAvatarWidget avatar={avatar} size={28} />
      <bdi className="min-w-0 flex-4 truncate">{nick}</bdi>
      <Prize
        className="flex flex-6 items-center justify-end gap-6 pe-6 font-semibold text-[#ffd821]"
        onClick={gameUrl ? () => GameBrowserPage.showIfNone(gameUrl) : undefined}
      >
        <span className="grow truncate text-start">{tr('Win {}', formatCoin(win ?? 0))}</span>
        <VomoCustomLoaderNetworkImage src={icon} size={gameUrl ? 28 : 22} className={gameUrl ? 'opacity-20' : ''} />
        <AssetGenImage src="assets/images/icon_function_gold_coin.webp" className="size-16" />
      </Prize>
    </div>
  )
}
