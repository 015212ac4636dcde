import type { ComponentType } from 'react'
import { formatDurationFromSeconds, formatNumberToThousands } from '#/extension/ex_int'
import { picturesOf } from '#/pages/room/voice_room/widgets/mic_area/vomo_game_mic_area_utils'
import { RocketGameBannerItem } from '#/pages/room/voice_room/widgets/rocket/rocket_game_banner_item'
import {
  type Pendant,
  vomoRoomPendantControllerProvider,
} from '#/services/room_manager/banner/vomo_room_pendant_controller'
import { gameAlertBigWinControllerProvider } from '#/services/room_manager/big_win/game_alert_big_win_controller'
import { luckyBagListProvider } from '#/services/room_manager/lucky_bag/lucky_bag_list'
import {
  roomMicAreaKeepControllerProvider,
  roomMicAreaStateControllerProvider,
} from '#/services/room_manager/mic_area/room_mic_area_state_controller'
import { vomoRoomMusicStateControllerProvider } from '#/services/room_manager/music/vomo_room_music_state_controller'
import { vomoRoomPlayStatusProvider } from '#/services/room_manager/rtc/room_music'
import { useThrottledWatch, useWatch } from '#/state/use_state_object'
import { tr } from '#/utils/translate'
import { AssetGenImage } from '#/widgets/asset_gen_image'
import { useSecondsLeft } from '#/widgets/use_countdown'
import { SmallCarousel } from './small_carousel'

interface Props {
  roomId: string
}

const views: Readonly<Record<Pendant, ComponentType<Props>>> = {
  bigWin: BigWinPendant,
  game: GamePendant,
  rocket: RocketGameBannerItem,
  music: MusicPendant,
  luckyBags: LuckyBagPendant,
}

/**
 * Small buttons for things that go on in the room while their own view is hidden, such as a minimised game or music
 * player. They alternate every 2 seconds, but a rocket that is about to start stays visible.
 */
export function VomoRoomPendantWidget({ roomId }: Props) {
  const { pendants, urgent } = useThrottledWatch(vomoRoomPendantControllerProvider(roomId))
  if (!pendants.length) return null
  return (
    <SmallCarousel className="h-63" index={urgent && pendants.indexOf(urgent)}>
      {pendants.map((name) => {
        const Pendant = views[name]
        return (
          <div key={name} className="size-48">
            <Pendant roomId={roomId} />
          </div>
        )
      })}
    </SmallCarousel>
  )
}

/** Shows the prize in coins that the players of a game share (a "big win"). A tap opens a dialog with the details. */
function BigWinPendant() {
  const coins = formatNumberToThousands(useWatch(gameAlertBigWinControllerProvider())?.bigWinTotalCoins ?? 0)
  return (
    <button
      aria-label={`${tr('BIG WIN')}: ${coins}`}
      className="relative block size-48"
      onClick={async () => (await import('#/pages/game/big_win/open_big_win')).openBigWin()}
    >
      <AssetGenImage src="assets/images/game_alert_small_tips.webp" className="size-48" />
      <b className="absolute inset-x-0 bottom-4 text-center leading-none [paint-order:stroke] [-webkit-text-stroke:2px_#7a3b10] sp-9">
        {coins}
      </b>
    </button>
  )
}

/** A button that opens the room's game again after the user has minimised it. */
function GamePendant() {
  const { lobbyType } = useWatch(roomMicAreaStateControllerProvider())
  return (
    <button aria-label={tr('Game')} onClick={() => roomMicAreaKeepControllerProvider().onMaximize()}>
      <AssetGenImage src={picturesOf(lobbyType).pendant} className="size-48" />
    </button>
  )
}

/** A button that opens the music player again after the user has minimised it. */
function MusicPendant({ roomId }: Props) {
  const isPlaying = useWatch(vomoRoomPlayStatusProvider()) === 'playing'
  return (
    <button aria-label={tr('Music')} onClick={() => vomoRoomMusicStateControllerProvider(roomId).onMaximize()}>
      <AssetGenImage
        src={isPlaying ? 'assets/images/ic_outline_music_play.webp' : 'assets/images/ic_outline_music.webp'}
        className="size-48"
      />
    </button>
  )
}

/** Shows the number of lucky bags that wait in the room, and the time until the first one opens. A tap lists them. */
function LuckyBagPendant({ roomId }: Props) {
  const bags = useWatch(luckyBagListProvider(roomId)).value ?? []
  const left = useSecondsLeft(bags.length && Math.min(...bags.map(({ deadline }) => deadline)))
  if (!bags.length) return null // while another page covers the room, this button stays mounted after the last bag
  return (
    <button
      aria-label={`${tr('Lucky Box')}: ${bags.length}`}
      className="flex size-48 justify-center"
      onClick={async () =>
        (await import('#/pages/room/voice_room/widgets/lucky_bag/vomo_lucky_bag_list_dialog')).showLuckyBagList(roomId)
      }
    >
      <AssetGenImage src="assets/images/ic_lucky_bag.webp" className="size-40" />
      <span className="absolute end-0 top-0 flex h-16 min-w-16 items-center justify-center rounded-full bg-badge px-4 sp-10">
        {bags.length}
      </span>
      <span className="absolute bottom-0 flex h-16 items-center rounded-full bg-black/60 px-6 tabular-nums sp-10">
        {formatDurationFromSeconds(left)}
      </span>
    </button>
  )
}
