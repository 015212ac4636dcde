import { useState } from 'react'
import { envProvider } from '#/config/env'
import { functionGameControllerProvider } from '#/services/room_manager/function_game/function_game_controller'
import { VomoGameMicAreaModelType } from '#/services/room_manager/mic_area/room_mic_area_state_controller'
import { gameBetAwardProvider } from '#/services/state_manager/game_bet_award'
import { useListen, useWatch } from '#/state/use_state_object'
import { LinkHandle } from '#/utils/links/link_handle'
import { tr } from '#/utils/translate'
import { AssetGenImage } from '#/widgets/asset_gen_image'
import { Carousel } from '#/widgets/carousel/carousel'

/** Position number of the treasure box. `isContain` tells whether the server offers it for a game. */
const TREASURE_BOX = 18

interface Props {
  roomId: string
  game: VomoGameMicAreaModelType
}

/**
 * A button for the room's owner that opens the statistics of a game. If the server offers a treasure box, its icon
 * alternates with a box, which opens them, too. After the owner has won a bet, the box stays until they tap it.
 */
export function VomoGameStatiscisSwiperWidget({ roomId, game }: Props) {
  const games = functionGameControllerProvider(roomId)
  useWatch(games)
  const hasBox = game === VomoGameMicAreaModelType.gameDefault && games.isContain(game, TREASURE_BOX)
  const [hasAward, setHasAward] = useState(false)
  const [index, setIndex] = useState(0)
  useListen(gameBetAwardProvider(), () => {
    if (!hasBox) return
    setHasAward(true)
    setIndex(1)
  })
  const open = () => {
    setHasAward(false)
    const showLight = hasAward ? '1' : '0'
    LinkHandle.openOwnPage(envProvider().state.statisticsUrl, { roomId, type: `${game}`, showLight })
  }
  return (
    <div className="h-16 w-26">
      <Carousel index={index} onIndexChange={setIndex} autoplay={hasBox && !hasAward ? 2000 : undefined}>
        <button aria-label={tr('Data')} className="flex size-full justify-end" onClick={open}>
          <AssetGenImage src="assets/images/icon_function_game_data.webp" className="size-16" />
        </button>
        {hasBox && (
          <button aria-label={tr('Treasure')} className="flex size-full justify-end" onClick={open}>
            <AssetGenImage src="assets/images/ic_box_treasure.webp" className="size-16" />
          </button>
        )}
      </Carousel>
    </div>
  )
}
