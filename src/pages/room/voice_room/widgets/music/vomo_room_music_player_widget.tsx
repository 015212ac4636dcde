/*
 * Draws the player panel of one room while that room's controller is in the maximised state. The
 * controller decides whether the panel is there, and the shared music object does the work of the
 * song buttons and supplies the title. The two sliders are independent of both: one sets the music
 * volume of the voice engine, from 0 to 100, and the other the phone's volume, from 0 to 1.
 * Closing or minimising changes the controller, which the outer component watches, and so the
 * panel unmounts.
 */
import { useState } from 'react'
import type { AssetImage } from '#/gen/assets'
import { router } from '#/router/app_router'
import { RoomMusicMyPlayerPageRoute } from '#/router/routes'
import { act } from '#/services/actions'
import { vomoRoomMusicStateControllerProvider } from '#/services/room_manager/music/vomo_room_music_state_controller'
import { agoraRtcManagerProvider } from '#/services/room_manager/rtc/agora_rtc_manager'
import { useWatch } from '#/state/use_state_object'
import { VomoFileUtil } from '#/utils/files/vomo_file_util'
import { tr } from '#/utils/translate'
import { AssetGenImage } from '#/widgets/asset_gen_image'
import { VomoIconButton } from '#/widgets/buttons/vomo_icon_button'
import { PlayButton, PlayModeButton } from './music_buttons'
import { VomoMusicSliderWidget } from './vomo_music_slider_widget'
import { vomoMyMusicProvider } from './vomo_my_music'
import { vomoSystemVolumeProvider } from './vomo_system_volume'

interface Props {
  roomId: string
}

/** The music player in the middle of the room. Hidden while it is closed or minimised. */
export const VomoRoomMusicPlayerWidget = ({ roomId }: Props) =>
  useWatch(vomoRoomMusicStateControllerProvider(roomId)) === 'maximised' && <Panel roomId={roomId} />

/**
 * A component of its own, so that its hooks and the state of its sliders exist only while the
 * panel is shown.
 */
function Panel({ roomId }: Props) {
  const player = vomoRoomMusicStateControllerProvider(roomId)
  const music = vomoMyMusicProvider()
  // The result isn't used; the call subscribes the panel to the music. The title is read from
  // music.playing, which by itself causes no redraw when the next song starts.
  useWatch(music)
  const close = async () => {
    // The panel closes only after the close action has succeeded. If act gives false, it stays
    // open and the user can try again. The room id in the key keeps the actions of different rooms
    // apart.
    if (await act(`close_player ${roomId}`, [], () => player.closePlayerAction())) player.close()
  }
  return (
    <section
      aria-label={tr('Music')}
      className="pointer-events-auto absolute inset-0 m-auto flex aspect-253/182 h-fit w-295 flex-col justify-between rounded-w-16 bg-[#2a1611] p-16 text-white shadow-2xl ring-1 ring-white/10 transition-[opacity,scale] duration-200 starting:scale-90 starting:opacity-0"
    >
      <div className="flex items-center gap-12">
        <VomoIconButton
          icon="assets/images/room_music_close.webp"
          label={tr('Close')}
          className="size-24"
          onClick={close}
        />
        <p dir="auto" className="min-w-0 grow truncate text-center font-semibold sp-14">
          {VomoFileUtil.removeLastExtension(music.playing?.name ?? '')}
        </p>
        <VomoIconButton
          icon="assets/images/room_music_min.webp"
          label={tr('Minimize')}
          className="size-24"
          onClick={() => player.onMinimize()}
        />
      </div>
      <div dir="ltr" className="flex items-center justify-between">
        <PlayModeButton />
        <VomoIconButton
          icon="assets/images/room_music_up.webp"
          label={tr('Previous')}
          className="size-28"
          onClick={() => void music.startPreviousPlay()}
        />
        <PlayButton />
        <VomoIconButton
          icon="assets/images/room_music_down.webp"
          label={tr('Next')}
          className="size-28"
          onClick={() => void music.startNextPlay()}
        />
        <VomoIconButton
          icon="assets/images/room_music_list.webp"
          label={tr('Playlist')}
          className="size-28"
          onClick={() => void router.push(RoomMusicMyPlayerPageRoute())}
        />
      </div>
      <div>
        <MusicVolume />
        <PhoneVolume />
      </div>
    </section>
  )
}

/** A slider for the volume of the music, for the room and for the user. It doesn't change the user's voice. */
function MusicVolume() {
  const { music } = agoraRtcManagerProvider()
  // The initial value is read only when the slider mounts. A change made elsewhere while the panel
  // is open doesn't move this slider, but opening the panel again reads the current volume.
  const [volume, setVolume] = useState(music.playMusicOutVolume)
  return (
    <Volume
      icon="assets/images/room_music_music_volume.webp"
      label={tr('Music')}
      value={volume}
      max={100}
      onChanged={(volume) => {
        // The slider keeps the exact position while the engine gets a whole number: at 57.8 the
        // state holds 57.8 and the music is set to 57. Storing the truncated value would make the
        // slider move in steps.
        setVolume(volume)
        music.setPlayMusicOutVolume(Math.trunc(volume))
      }}
    />
  )
}

/**
 * Needs no state of its own, unlike the music slider: changeSystemVolume updates the watched
 * value, and that moves the slider. Until the volume is known, the slider stands at 0.
 */
function PhoneVolume() {
  const { value = 0 } = useWatch(vomoSystemVolumeProvider())
  return (
    <Volume
      icon="assets/images/room_music_volume.webp"
      label={tr('Phone volume')}
      value={value}
      max={1}
      onChanged={(volume) => void vomoSystemVolumeProvider().changeSystemVolume(volume)}
    />
  )
}

/**
 * Takes the icon out and passes everything else to the slider. The type is derived from the
 * slider's own props, so a prop that becomes required there is required here too.
 */
const Volume = ({ icon, ...slider }: Parameters<typeof VomoMusicSliderWidget>[0] & { icon: AssetImage }) => (
  <div className="flex items-center gap-12">
    <AssetGenImage src={icon} className="size-20" />
    <VomoMusicSliderWidget {...slider} />
  </div>
)
