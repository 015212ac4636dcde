/*
 * Shows the songs of the shared local music object as rows with check marks, and hands the ticked
 * ones to the user's playlist before the page closes. The songs live in that shared object, while
 * the ticks are ids held by this component alone and are gone once it unmounts. During loading the
 * scanning picture takes the place of the list; otherwise Loaded draws the rows or the empty view.
 * A new scan clears the ticks first and then refreshes the songs.
 */
import { useState } from 'react'
import { usePage } from '#/router/page_stack'
import { useWatch } from '#/state/use_state_object'
import { tr } from '#/utils/translate'
import { AssetGenImage } from '#/widgets/asset_gen_image'
import { VomoCheckIcon } from '#/widgets/buttons/vomo_check_icon'
import { VomoGoldButton } from '#/widgets/buttons/vomo_gold_button'
import { Loaded } from '#/widgets/list_view/loaded'
import { VomoEmptyDataWidget } from '#/widgets/list_view/vomo_empty_data_widget'
import { VomoCommonBGView } from '#/widgets/vomo_common_bg_view'
import { VomoSimpleAppBar } from '#/widgets/vomo_simple_app_bar'
import { showCenterToast } from '#/widgets/vomo_toast'
import { SongRow } from './song_row'
import { vomoLocalMusicProvider } from './vomo_local_music'
import { vomoMyMusicProvider } from './vomo_my_music'

/** Lists the songs on the phone. The user selects those to add to their playlist. */
export function VomoRoomMusicMyLocalMusicPage() {
  const page = usePage()
  const local = vomoLocalMusicProvider()
  // The default keeps songs an array while there is no value yet, so the filter in add needs no
  // check for undefined.
  const { isLoading, value: songs = [] } = useWatch(local)
  const [ticked, setTicked] = useState<readonly string[]>([])
  // Toggles one id. With a and b ticked, a tap on a leaves b, and a tap on c then gives b, c. Both
  // branches build a new array, because React skips the redraw when it gets the same array back.
  const select = (id: string) =>
    setTicked(ticked.includes(id) ? ticked.filter((other) => other !== id) : [...ticked, id])
  const scan = () => {
    // The button below is enabled by the number of ticks alone, so an id left over from a song
    // that the new scan doesn't find would keep it enabled with nothing to add.
    setTicked([])
    local.onRefresh()
  }
  const add = () => {
    // The order follows the list and not the order of the taps: from A, B, C with C and then A
    // ticked, the filter gives A, C and the result is C, A. The filter makes a new array, so
    // reversing it in place leaves the shared list as it was.
    void vomoMyMusicProvider().add(songs.filter(({ id }) => ticked.includes(id)).reverse())
    showCenterToast(tr('Add successfully'))
    page.close()
  }
  return (
    <VomoCommonBGView>
      <VomoSimpleAppBar
        titleStr={tr('Music list')}
        actions={
          <button className="reach px-6 text-white sp-14 disabled:opacity-60" disabled={isLoading} onClick={scan}>
            {tr('Scan')}
          </button>
        }
      />
      {isLoading ? (
        <Scanning />
      ) : (
        <Loaded
          of={local}
          empty={
            <VomoEmptyDataWidget
              image="assets/images/audio_scan_empty.webp"
              text={tr('No music available, please upload music to your phone first')}
            />
          }
        >
          {(songs) => (
            <>
              <div className="min-h-0 grow overflow-y-auto">
                {songs.map((song) => (
                  <SongRow key={song.id} song={song} name={song.name} onTap={() => select(song.id)}>
                    <VomoCheckIcon selected={ticked.includes(song.id)} className="size-24 text-white/60" />
                  </SongRow>
                ))}
              </div>
              <footer className="flex shrink-0 justify-center pt-12 pb-[calc(16*var(--w)+env(safe-area-inset-bottom))]">
                <VomoGoldButton disabled={!ticked.length} onClick={add}>
                  {tr('Add to my player')}
                </VomoGoldButton>
              </footer>
            </>
          )}
        </Loaded>
      )}
    </VomoCommonBGView>
  )
}

const Scanning = () => (
  <div className="m-auto flex flex-col items-center px-24 text-center text-white">
    <AssetGenImage src="assets/images/music_scan_loading.webp" className="size-160" />
    <h2 className="mt-8 mb-4 font-semibold sp-16">{tr('Scanning...')}</h2>
    <p className="text-white/60 sp-14">{tr('Scanning music on your phone, please wait')}</p>
  </div>
)
