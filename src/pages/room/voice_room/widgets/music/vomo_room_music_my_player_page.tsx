/*
 * Shows the playlist, where a tap on a row starts that song and a button at its end deletes it,
 * above a footer with the current title and the play controls. Rows, highlight and title all read
 * the same shared music object. The page doesn't watch that object itself but leaves following its
 * changes to Loaded, which gets the songs through the part function. The record in the footer
 * watches the play status separately, so a pause can redraw it without the list.
 */
import { router } from '#/router/app_router'
import { RoomMusicMyLocalMusicPageRoute } from '#/router/routes'
import { vomoRoomPlayStatusProvider } from '#/services/room_manager/rtc/room_music'
import { useWatch } from '#/state/use_state_object'
import { VomoFileUtil } from '#/utils/files/vomo_file_util'
import { tr } from '#/utils/translate'
import { AssetGenImage } from '#/widgets/asset_gen_image'
import { VomoEmberButton } from '#/widgets/buttons/vomo_gold_button'
import { VomoIconButton } from '#/widgets/buttons/vomo_icon_button'
import { Loaded } from '#/widgets/list_view/loaded'
import { VomoEmptyDataWidget } from '#/widgets/list_view/vomo_empty_data_widget'
import { VomoCommonBGView } from '#/widgets/vomo_common_bg_view'
import { VomoSimpleAppBar } from '#/widgets/vomo_simple_app_bar'
import { PlayButton, PlayModeButton } from './music_buttons'
import { SongRow } from './song_row'
import { vomoMyMusicProvider } from './vomo_my_music'

/**
 * Used by both the button in the app bar and the one in the empty view, so the two open the same
 * page. The result of the push is dropped, so nothing here waits for that page to close.
 */
const addSongs = () => void router.push(RoomMusicMyLocalMusicPageRoute())
/**
 * The default is for the footer, where the name is undefined while no song is playing; the title
 * is then made from an empty string. It covers undefined only, not null.
 */
const titleOf = (name = '') => VomoFileUtil.removeLastExtension(name)

/** The user's playlist, with buttons to control the music. */
export function VomoRoomMusicMyPlayerPage() {
  // Rows are addressed by their index in musicList, both for startPlay and for the comparison with
  // currentIndex. The list must therefore be shown in its own order: sorting or filtering it here
  // would start and highlight the wrong song.
  const music = vomoMyMusicProvider()
  return (
    <VomoCommonBGView>
      <VomoSimpleAppBar
        titleStr={tr('My Player')}
        actions={
          <button className="reach px-6 text-white sp-14" onClick={addSongs}>
            {tr('Add')}
          </button>
        }
      />
      <Loaded
        of={music}
        part={({ musicList }) => musicList}
        empty={
          <VomoEmptyDataWidget image="assets/images/room_music_empty.webp" text={tr('The playlist is empty')}>
            <VomoEmberButton className="mt-20 h-40 w-157" onClick={addSongs}>
              {tr('Go to add')}
            </VomoEmberButton>
          </VomoEmptyDataWidget>
        }
      >
        {(musicList) => (
          <>
            <div className="min-h-0 grow overflow-y-auto">
              {musicList.map((song, i) => (
                <SongRow
                  key={song.id}
                  song={song}
                  name={titleOf(song.name)}
                  isOn={i === music.value?.currentIndex}
                  onTap={() => void music.startPlay(i)}
                >
                  <VomoIconButton
                    icon="assets/images/room_music_player_delete.webp"
                    label={`${tr('Delete')}: ${titleOf(song.name)}`}
                    className="size-20"
                    onClick={() => void music.onDelete(song)}
                  />
                </SongRow>
              ))}
            </div>
            <footer className="flex shrink-0 items-center gap-16 rounded-t-w-24 bg-black/30 px-16 pt-12 pb-[calc(12*var(--w)+env(safe-area-inset-bottom))]">
              <Disc />
              <p dir="auto" className="min-w-0 grow truncate text-white sp-14">
                {titleOf(music.playing?.name)}
              </p>
              <PlayModeButton />
              <PlayButton />
            </footer>
          </>
        )}
      </Loaded>
    </VomoCommonBGView>
  )
}

/** A picture of a record, which turns while music is playing. */
function Disc() {
  // Any status other than playing stops the record. The spin is paused and not removed, so the
  // record keeps its angle: at 15 seconds a turn, a pause after 5 seconds holds it at 120 degrees
  // and playing goes on from there. Without the animation class it would jump back to 0.
  const isPlaying = useWatch(vomoRoomPlayStatusProvider()) === 'playing'
  return (
    <span dir="ltr" className="relative flex size-64 shrink-0 items-center justify-center">
      <AssetGenImage src="assets/images/music_player_black_background.png" className="absolute inset-0 size-full" />
      <AssetGenImage
        src="assets/images/music_player_middle.png"
        className={`relative size-34 animate-[spin_15s_linear_infinite] ${isPlaying ? '' : '[animation-play-state:paused]'}`}
      />
      <AssetGenImage
        src="assets/images/music_player_pointer.png"
        className={`absolute -top-4 -right-6 h-40 w-18 origin-top transition-[rotate] duration-500 ${isPlaying ? 'rotate-[0.2rad]' : ''}`}
      />
    </span>
  )
}
