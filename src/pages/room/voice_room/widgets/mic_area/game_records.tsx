import { useState } from 'react'
import { formatCoin } from '../../../../../extension/ex_int'
import type { AssetImage } from '../../../../../gen/assets'
import {
  type GameRecord,
  gameRecordListProvider,
} from '../../../../../services/room_manager/function_game/game_record_list'
import { VomoGameMicAreaModelType } from '../../../../../services/room_manager/mic_area/room_mic_area_state_controller'
import { appBannerProvider } from '../../../../../services/state_manager/app_banner'
import { useWatch } from '../../../../../state/use_state_object'
import { GameBrowserPage } from '../../../../../utils/game_browser_page'
import { GlobalTextDecoration } from '../../../../../utils/global_text_decoration'
import { tr } from '../../../../../utils/translate'
import { AssetGenImage } from '../../../../../widgets/asset_gen_image'
import { VomoCustomLoaderNetworkImage } from '../../../../../widgets/network_image'
import { VomoAvatarWidget } from '../../../../../widgets/vomo_avatar'
import { sendOneGift } from '../send_one_gift'

interface Props {
  roomId: string
  game: VomoGameMicAreaModelType
}

const openGame = (url: string | null | undefined) => {
  if (!GameBrowserPage.isExist()) GameBrowserPage.showGameBrowser(url ?? '')
}

/** Who has won lately, and what there is to play: games, or gifts for the mine. */
export function GameRecords({ roomId, game }: Props) {
  const [isSending, setIsSending] = useState(false)
  const { records = [], gifts = [] } = useWatch(gameRecordListProvider(roomId, game)).value ?? {}
  const isWin = game === VomoGameMicAreaModelType.gameDefault
  const mine = async (giftId: number, price: number) => {
    if (isSending) return
    setIsSending(true)
    await sendOneGift(roomId, giftId, price)
    setIsSending(false)
  }
  return (
    <>
      <ul className="flex w-320 grow flex-col gap-6 overflow-y-auto overflow-x-clip [scrollbar-width:none]">
        {records.map((record) => (
          <GameRecordRow key={record.id} record={record} isMining={game === VomoGameMicAreaModelType.gameMining} />
        ))}
      </ul>
      <div className="mt-6 flex h-49 w-318 shrink-0 items-center gap-10 overflow-x-auto px-4 pt-4 empty:hidden [scrollbar-width:none]">
        {isWin ? (
          <Games />
        ) : (
          gifts.map(({ icon, giftId, price }) => (
            <button
              key={giftId}
              aria-label={`${tr('Send')}: ${price ?? 0}`}
              aria-busy={isSending}
              className="shrink-0 transition-transform active:scale-90 aria-busy:animate-pulse"
              onClick={() => mine(giftId ?? 0, price ?? 0)}
            >
              <VomoCustomLoaderNetworkImage src={icon} size={35} />
            </button>
          ))
        )}
      </div>
    </>
  )
}

const tags: Readonly<Record<string, AssetImage>> = {
  HOT: 'assets/images/ic_tag_hot.webp',
  NEW: 'assets/images/ic_tag_new.webp',
}

const Games = () =>
  useWatch(appBannerProvider(5)).value?.list.map(({ id, name, pic, routeUrl, tagList }) => {
    const tag = tags[tagList?.[0] ?? '']
    return (
      <button
        key={id}
        aria-label={name ?? ''}
        className="shrink-0 transition-transform active:scale-90"
        onClick={() => openGame(routeUrl)}
      >
        <VomoCustomLoaderNetworkImage src={pic} size={35} className="rounded-w-8" />
        {tag && <AssetGenImage src={tag} className="absolute -start-4 -top-4 h-12" />}
      </button>
    )
  })

const GROUND = {
  mining: 'from-[#ff7700b3] to-[#ffea0038]',
  win: 'from-[#ff4ee6b3] to-[#ff388838]',
}

/** Slides in when it is its turn. */
function GameRecordRow({ record: { turn, win }, isMining }: { record: GameRecord; isMining: boolean }) {
  const { avatar, nick, icon, gameUrl } = win
  const amount = formatCoin(win.win ?? 0)
  const Prize = gameUrl ? 'button' : 'span'
  return (
    <li
      className={`flex h-34 shrink-0 items-center gap-8 rounded-full bg-linear-to-r px-3 transition duration-300 sp-12 starting:translate-x-full rtl:starting:-translate-x-full starting:opacity-0 ${isMining ? GROUND.mining : GROUND.win}`}
      style={{ transitionDelay: `${250 * turn}ms` }}
    >
      <VomoAvatarWidget avatar={avatar} size={28} />
      <bdi className="min-w-0 flex-4 truncate">{nick}</bdi>
      <Prize
        className="flex flex-6 items-center justify-end gap-6 pe-6 font-semibold text-[#ffd821]"
        onClick={gameUrl ? () => openGame(gameUrl) : undefined}
      >
        <span className="grow truncate text-start">
          {GlobalTextDecoration.isRightToLeft ? `${amount} ${tr('Win ')}` : `${tr('Win ')}${amount}`}
        </span>
        <VomoCustomLoaderNetworkImage src={icon} size={gameUrl ? 28 : 22} className={gameUrl ? 'opacity-20' : ''} />
        <AssetGenImage src="assets/images/icon_function_gold_coin.webp" className="size-16" />
      </Prize>
    </li>
  )
}
