import { type FormEvent, type ReactNode, useState } from 'react'
import { overlay } from '../../../overlay/overlay'
import { RoomApi } from '../../../services/api/room_api'
import { isAnimatedImage } from '../../../services/file/file_path'
import { roomManagerProvider } from '../../../services/room_manager/room_manager'
import { myUserInfoProvider } from '../../../services/state_manager/my_user_info'
import { TrafficAwareOssUploader } from '../../../services/traffic_stats/traffic_aware_oss_uploader'
import { Logger } from '../../../utils/logger/logger'
import { reportFailure } from '../../../utils/report_failure'
import { tr, translation } from '../../../utils/translate'
import { AssetGenImage } from '../../../widgets/asset_gen_image'
import { EditorImagePage } from '../../../widgets/editor_image/editor_image'
import { VomoNetworkImage } from '../../../widgets/network_image'
import { pickPicture } from '../../../widgets/picture_picker'
import { VomoInputWidget } from '../../../widgets/vomo_input_widget'
import { showCenterToast } from '../../../widgets/vomo_toast'

const LARGEST_PICTURE = 10 * 1024 * 1024
const LONGEST = { title: 20, roomDesc: 200 }
const box = 'mt-12 flex rounded-w-12 bg-white/10 px-16 text-white sp-13 focus-within:bg-white/15'

/** Has a user without a room make one, and takes him there. */
export function VomoCreateRoomPage({ close }: { close: () => void }) {
  const [cover, setCover] = useState('')
  const [title, setTitle] = useState('')
  const [roomDesc, setRoomDesc] = useState('')

  const confirm = async (event: FormEvent) => {
    event.preventDefault()
    if (!cover) return showCenterToast(tr('You need to upload the room cover'))
    if (!title) return showCenterToast(tr('Please input the room name'))
    if (!roomDesc) return showCenterToast(tr('Please input the room description'))
    const creating = RoomApi.createRoom(cover, translation.state.language, roomDesc, title)
    try {
      const roomId = await overlay.loadingWhile(creating)
      if (!roomId) return showCenterToast(tr('Create room failed'))
      close()
      void myUserInfoProvider().syncMyUserInfo()
      void roomManagerProvider().tryEnterRoom(roomId)
    } catch (error) {
      reportFailure('create_room_failed', 'VomoCreateRoomPage error', error)
    }
  }

  return (
    <form className="flex flex-col px-16 pb-10" onSubmit={confirm}>
      <div className="relative mx-auto mt-16">
        <button
          type="button"
          aria-label={tr('Cover picture')}
          className="relative block size-80 overflow-clip rounded-w-16 active:brightness-90"
          onClick={async () => setCover((await chooseCover()) ?? cover)}
        >
          {cover ? (
            <VomoNetworkImage src={cover} size={80} />
          ) : (
            <AssetGenImage src="assets/images/default_header.webp" className="size-full" />
          )}
          <span className="absolute inset-x-0 bottom-0 flex h-24 items-center justify-center bg-black/50">
            <AssetGenImage src="assets/images/ic_camera.webp" className="h-11 w-13" />
          </span>
        </button>
        <Needed className="absolute start-full top-1/2 ms-4 -translate-y-1/2" />
      </div>

      <Heading className="mt-32">{tr('Room Title')}</Heading>
      <div className={`${box} h-44 items-center gap-12`}>
        <input
          aria-label={tr('Room Title')}
          maxLength={LONGEST.title}
          autoComplete="off"
          className="min-w-0 grow self-stretch outline-none"
          value={title}
          onChange={(event) => setTitle(event.target.value)}
        />
        <Count of={title} limit={LONGEST.title} />
      </div>

      <Heading className="mt-24">{tr('Room Description')}</Heading>
      <div className={`${box} min-h-120 flex-col items-end justify-between py-8`}>
        <VomoInputWidget
          aria-label={tr('Room Description')}
          maxLength={LONGEST.roomDesc}
          className="outline-none"
          value={roomDesc}
          onChanged={setRoomDesc}
        />
        <Count of={roomDesc} limit={LONGEST.roomDesc} />
      </div>

      <button className="mt-48 h-56 rounded-w-28 bg-linear-to-tr from-main-deep to-main-primary font-semibold text-white sp-16 active:brightness-90">
        {tr('Confirm')}
      </button>
    </form>
  )
}

const Needed = ({ className = '' }) => <span className={`text-tips-warn sp-14 ${className}`}> *</span>

const Heading = ({ className, children }: { className: string; children: ReactNode }) => (
  <p aria-hidden className={`leading-none text-white/60 sp-12 ${className}`}>
    {children}
    <Needed />
  </p>
)

const Count = ({ of: text, limit }: { of: string; limit: number }) => (
  <span className="text-white/30 sp-10">{`${text.length}/${limit}`}</span>
)

/** Has the user choose and cut a picture, and gives its address in the storage. */
async function chooseCover(): Promise<string | undefined> {
  const chosen = await pickPicture()
  const fault = chosen && (await faultOf(chosen))
  if (fault) showCenterToast(fault)
  const picture = chosen && !fault && (await EditorImagePage.file(chosen))
  if (!picture) return
  const extension = /\.(\w+)$/.exec(picture.name)?.[1]?.toLowerCase()
  try {
    const stored = TrafficAwareOssUploader.upload(picture, 'create_room_cover_upload', extension)
    return (await overlay.loadingWhile(stored)).url
  } catch (error) {
    Logger.network('api_request_failed', 'create room upload image error', error)
    showCenterToast(tr('Image upload failed,please try again'))
  }
}

async function faultOf(picture: File): Promise<string | undefined> {
  if (await isAnimatedImage(picture)) return tr('GIF images are not supported')
  if (picture.size > LARGEST_PICTURE) return tr('The image size cannot exceed 10MB')
}
