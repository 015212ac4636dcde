import { useSendOneGift } from '#/pages/room/voice_room/widgets/send_one_gift'
import { VomoGameMicAreaModelType } from '#/services/room_manager/mic_area/room_mic_area_state_controller'
import { appBannerProvider, GAMES } from '#/services/state_manager/app_banner'
import { useWatch } from '#/state/use_state_object'
import { GameBrowserPage } from '#/utils/links/game_browser_page'
import { tr } from '#/utils/translate'
import { GameTag } from '#/widgets/game_tag'
import { ignoreStrayTaps } from '#/widgets/ignore_stray_taps'
import { VomoCustomLoaderNetworkImage } from '#/widgets/network_image'
import { gameRecordListProvider } from './game_record_list'
import { GameRecordRow } from './game_record_row'

interface Props {
  roomId: string
  game: VomoGameMicAreaModelType
}

/** The latest wins in a game. Below them are web games to open or, for the mining game, gifts to send. */
export function GameRecords({ roomId, game }: Props) {
  const [mine, isSending] = useSendOneGift(roomId)
  const { records = [], gifts = [] } = useWatch(gameRecordListProvider(roomId, game)).value ?? {}
  const isWin = game === VomoGameMicAreaModelType.gameDefault
  return (
    <>
      <ul className="flex w-320 grow flex-col gap-6 overflow-y-auto overflow-x-clip">
        {records.map(({ id, turn, win }) => (
          <li key={id}>
            <GameRecordRow game={game} win={win} turn={turn} />
          </li>
        ))}
      </ul>
      <div className="mt-6 flex h-49 w-318 shrink-0 items-center gap-10 overflow-x-auto px-4 pt-4 empty:hidden">
        {isWin ? (
          <Games roomId={roomId} />
        ) : (
          gifts.map(({ icon, giftId, price }) => (
            <button
              key={giftId}
              ref={ignoreStrayTaps}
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

const Games = ({ roomId }: { roomId: string }) =>
  useWatch(appBannerProvider(GAMES, roomId)).value?.list.map(({ id, name, pic, routeUrl, tagList }) => (
    <button
      key={id}
      aria-label={name ?? ''}
      className="shrink-0 transition-transform active:scale-90"
      onClick={() => GameBrowserPage.showIfNone(routeUrl)}
    >
      <VomoCustomLoaderNetworkImage src={pic} size={35} className="rounded-w-8" />
      <GameTag tags={tagList} className="-start-4 -top-4 h-12" />
    </button>
  ))
