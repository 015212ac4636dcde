import { vomoRoomPlayStatusProvider } from '#/services/room_manager/rtc/room_music'
import { useWatch } from '#/state/use_state_object'
import { tr } from '#/utils/translate'
import { VomoIconButton } from '#/widgets/buttons/vomo_icon_button'
import { vomoMyMusicProvider, vomoRoomPlayModeProvider } from './vomo_my_music'

/** Switches between the play modes: the list in order, random songs, or one song repeated. */
export const PlayModeButton = () => (
  <VomoIconButton
    icon={`assets/images/room_music_${useWatch(vomoRoomPlayModeProvider())}.webp`}
    label={tr('Play mode')}
    className="size-28"
    onClick={() => vomoRoomPlayModeProvider().changeMusicMode()}
  />
)

export function PlayButton() {
  const isPlaying = useWatch(vomoRoomPlayStatusProvider()) === 'playing'
  return (
    <VomoIconButton
      icon={isPlaying ? 'assets/images/room_music_pause.webp' : 'assets/images/room_music_play.webp'}
      label={isPlaying ? tr('Pause') : tr('Play')}
      className="size-48"
      onClick={() => void vomoMyMusicProvider().playOrPause()}
    />
  )
}
