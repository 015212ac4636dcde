import { camera } from '#/platform/media/camera'
import { type VomoAudioItem, VomoScanMusic } from '#/platform/media/scan_music'
import { router } from '#/router/app_router'
import { RoomMusicMyLocalMusicPageRoute } from '#/router/routes'
import { deviceDataProvider } from '#/services/state_manager/device_data'
import { AsyncStateObject } from '#/state/state_object'
import { tr } from '#/utils/translate'
import { wait } from '#/utils/wait'
import { VomoGeneralDialog } from '#/widgets/dialogs/vomo_general_dialog'
import { showCenterToast } from '#/widgets/vomo_toast'
import { VomoMusicItem } from './vomo_my_music'

/** Minimum duration of the scan in milliseconds, so that the user can read what is happening. */
const MIN_DURATION = 3000
const PLAYABLE = /\.(mp3|aac|wav|flv|m3u8|flac)$/

/**
 * The songs that were found on the phone, without small files and unknown formats. Empty if the user doesn't allow the
 * access.
 */
export class VomoLocalMusic extends AsyncStateObject<readonly VomoMusicItem[]> {
  async build(): Promise<readonly VomoMusicItem[]> {
    await wait(MIN_DURATION)
    const isStillHere = router.pages.some(({ route }) => route?.path === RoomMusicMyLocalMusicPageRoute.path)
    if (!isStillHere) return [] // the user has left the page: don't ask for permission any more
    if (!(await mayReadMusic())) {
      showCenterToast(tr("You havent't allowed to access the microphone.Please modfity the setting."))
      return []
    }
    const least = deviceDataProvider().state?.audioMinBytes ?? 100
    const isSong = ({ path, size }: VomoAudioItem) => PLAYABLE.test(path) && size / 1024 > least
    const found = (await VomoScanMusic.scanMusic()).filter(isSong)
    return found.map(({ id, path: url, ...song }) => new VomoMusicItem({ ...song, url, id: `${id}` }))
  }

  onRefresh(): void {
    this.startOver()
  }
}
export const vomoLocalMusicProvider = VomoLocalMusic.provider('vomoLocalMusicProvider')

/**
 * Asks for permission to read the phone's music, and returns whether it was granted. If not, offers to open the phone's
 * settings.
 */
async function mayReadMusic(): Promise<boolean> {
  const permission = await VomoScanMusic.permission()
  if (permission === 'granted' || (permission === 'prompt' && (await VomoScanMusic.askPermission()))) return true
  if (await VomoGeneralDialog.ask({ headline: tr('Please open permissions in Settings') })) await camera.openSettings()
  return false
}
