import { roomMicAreaStateControllerProvider } from '#/services/room_manager/mic_area/room_mic_area_state_controller'
import { useWatch } from '#/state/use_state_object'
import { GameRecordRow } from './game_record_row'
import { voiceRoomGameAwardControllerProvider } from './voice_room_game_award_controller'

/** Announces the latest win in the room's games. Hidden while a game is open. */
export function GameAwardLayer({ roomId }: { roomId: string }) {
  const awards = voiceRoomGameAwardControllerProvider(roomId)
  const award = useWatch(awards)
  const { currentSelectState: isGameShown } = useWatch(roomMicAreaStateControllerProvider())
  if (!award?.userBaseInfo || isGameShown) return null
  const { userBaseInfo: user, winAmount, icon, lobbyType } = award
  return (
    <div key={awards.version} className="absolute start-12 top-1/2 mt-30 w-240 overflow-clip rounded-full bg-[#3b1256]">
      <GameRecordRow game={lobbyType} win={{ avatar: user.avatar, nick: user.nick, win: winAmount, icon }} />
    </div>
  )
}
