import { GameTipsWidget } from '#/pages/game/big_win/game_tips_widget'
import { openBigWin } from '#/pages/game/big_win/open_big_win'
import {
  BigWinStatus,
  gameAlertBigWinControllerProvider,
} from '#/services/room_manager/big_win/game_alert_big_win_controller'
import { roomManagerProvider } from '#/services/room_manager/room_manager'
import { gameInfoStateProvider } from '#/services/state_manager/game_info_state'
import { lifecycleStateProvider } from '#/services/state_manager/phone/lifecycle_state'
import { useListen, useWatch } from '#/state/use_state_object'
import { tr } from '#/utils/translate'
import { VomoIconButton } from '#/widgets/buttons/vomo_icon_button'
import { showGiftPanel } from '#/widgets/gift_panel/show_gift_panel'
import { type Commands, commonCommands } from './commands'
import { GameSurroundings } from './game_surroundings'
import { gameIdOf, pageInfoOf } from './page_info'
import { useWebPage } from './use_web_page'
import { WebPageFrame } from './web_page_frame'

interface Props {
  url: string
  /** The room whose owner invites the user to play. By default, the current room. */
  roomId?: string | undefined
  /** True to show only the game, without the invitation and the buttons above it. */
  isPlain?: boolean | undefined
  close: () => void
}

const openGifts = (isBackpack: boolean, close: () => void) => {
  const roomId = roomManagerProvider().currentRoomID
  if (!roomId) return
  close()
  showGiftPanel({ roomId, isBackpack })
}
const gameCommands: Commands = {
  close: commonCommands.close,
  apiCaller: commonCommands.apiCaller,
  openGiftPanel: (_, { close }) => openGifts(false, close),
  openGiftPanelBackPack: (_, { close }) => openGifts(true, close),
}

/** A web game, shown over a room or the lobby. */
export function VomoGameBrowserPage({ url, roomId, isPlain, close }: Props) {
  const page = useWebPage({ address: url, commands: gameCommands, close })
  const condition = useWatch(page)
  useListen(gameInfoStateProvider(), (push) => push && page.tell('longLinkCall', push))
  useListen(lifecycleStateProvider(), (state) => {
    if (state === 'resumed') page.call('appOnResume')
    else if (state === 'paused') page.call('appOnPause')
  })
  useWatch(page.report)
  /** Third-party pages are shown alone. Below the invitation of the room's owner, they would look trustworthy. */
  const isAlone = isPlain || page.thirdPartyHost !== null
  const ratio = Number(pageInfoOf(url)?.ratio)
  return (
    <div className="flex max-h-full w-full flex-col pt-safe" style={{ height: ratio > 0 ? undefined : '100%' }}>
      {!isAlone && <GameSurroundings roomId={roomId ?? roomManagerProvider().currentRoomID} />}
      {!isAlone && <BigWinTips url={url} />}
      <div className="relative min-h-0 grow" style={{ height: ratio > 0 ? `${100 * ratio}cqw` : undefined }}>
        <WebPageFrame page={page} title={tr('Game')} hideProgress />
        {condition !== 'ready' && (
          <VomoIconButton
            icon="assets/images/ic_outline_close.webp"
            label={tr('Close')}
            className="absolute end-12 top-12 size-24 rounded-full bg-black/60 transition-opacity delay-400 starting:opacity-0"
            onClick={close}
          />
        )}
      </div>
    </div>
  )
}

/**
 * Announcement above the game of the current big win, a prize that the players share. Hidden once the big win is over.
 */
function BigWinTips({ url }: { url: string }) {
  const bigWin = useWatch(gameAlertBigWinControllerProvider())
  if (!bigWin || bigWin.status === BigWinStatus.closed || bigWin.gameId !== gameIdOf(url)) return null
  return (
    <button className="block shrink-0" onClick={openBigWin}>
      <GameTipsWidget model={bigWin} showResult />
    </button>
  )
}
