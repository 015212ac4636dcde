import { useState } from 'react'
import type { RoomLobbyBigWinPushModel } from '#/model/home/game_big_win'
import { FlyingBanner } from '#/pages/room/voice_room/widgets/gift_barrage/gift_barrage_animation'
import { isInRoomProvider } from '#/services/room_manager/is_in_room'
import { enterToRoom } from './enter_to_room'
import { FallingWidgetsAnimation } from './falling_widgets_animation'
import { GameTipsWidget } from './game_tips_widget'

interface Props {
  model: RoomLobbyBigWinPushModel
  close: () => void
}

/**
 * A banner that flies across the screen to announce a big win. In a room, gold coins fall, too. A tap opens the game.
 */
export function GameNotifyBarrageAnimation({ model, close }: Props) {
  const [isInRoom] = useState(() => isInRoomProvider().state)
  const join = () => enterToRoom(model)
  return (
    <div className="pointer-events-none">
      <FlyingBanner duration={isInRoom ? 12_000 : 6500} hasFilm={false} onTap={join} close={close}>
        <GameTipsWidget model={model} />
      </FlyingBanner>
      {isInRoom && <FallingWidgetsAnimation onTap={join} />}
    </div>
  )
}
