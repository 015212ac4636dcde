import type { AssetImage } from '#/gen/assets'
import { VomoGameMicAreaModelType } from '#/services/room_manager/mic_area/room_mic_area_state_controller'

interface Pictures {
  background: AssetImage
  title: AssetImage
  /** Picture of an empty seat. */
  seat: AssetImage
  /** Icon of the button that restores the game after it was minimised. */
  pendant: AssetImage
  /** Background of the whole room while the game is shown. If undefined, the room keeps its own. */
  roomBackground?: AssetImage
}

const mining: Pictures = {
  background: 'assets/images/icon_game_mining_bg.webp',
  title: 'assets/images/icon_game_mining_top_title.webp',
  seat: 'assets/images/ic_mic_seat_normal_yellow_gold.webp',
  pendant: 'assets/images/ic_outline_mining.webp',
  roomBackground: 'assets/images/bg_room_mining.webp',
}
const win: Pictures = {
  background: 'assets/images/icon_game_win_bg.webp',
  title: 'assets/images/icon_game_win_top_title.webp',
  seat: 'assets/images/ic_mic_seat_normal_purple.webp',
  pendant: 'assets/images/ic_outline_win.webp',
}

/** Returns the pictures of a game. All games except mining share the same ones. */
export const picturesOf = (game: VomoGameMicAreaModelType): Pictures =>
  game === VomoGameMicAreaModelType.gameMining ? mining : win
