import { useEffect, useMemo, useRef, useState } from 'react'
import { MomentType } from '#/pages/main/sub_pages/dynamic/moment'
import { uploadMedia } from '#/pages/main/sub_pages/dynamic/upload_media'
import { album } from '#/platform/media/album'
import { isNative } from '#/platform/native'
import { usePage } from '#/router/page_stack'
import { Logger } from '#/utils/logger/logger'
import { tr } from '#/utils/translate'
import { AssetGenImage } from '#/widgets/asset_gen_image'
import { VomoGoldButton } from '#/widgets/buttons/vomo_gold_button'
import { VomoIconButton } from '#/widgets/buttons/vomo_icon_button'
import { CheckedImage } from '#/widgets/pictures/checked_image'

interface Props {
  type: number
  /** One picture, one video, or the two pictures of a pair. */
  files: readonly Blob[]
}

/**
 * Preview of the picture or video that was just taken. When the user confirms, it uploads the files and closes with
 * their addresses, separated by commas. If the upload fails, the preview stays open.
 */
export function CameraPickerViewer({ type, files }: Props) {
  const page = usePage()
  const [isSwapped, setSwapped] = useState(false)
  const isSaved = useRef(false)
  const addresses = useMemo(() => files.map((file) => URL.createObjectURL(file)), [files])
  useEffect(() => () => addresses.forEach((address) => URL.revokeObjectURL(address)), [addresses])
  const [large, small] = isSwapped ? addresses.toReversed() : addresses

  const confirm = async () => {
    if (isNative && !isSaved.current) {
      isSaved.current = true
      void save(type, files)
    }
    const stored = await uploadMedia(files, 'dynamic_map_upload')
    if (stored) page.close(stored.join())
  }
  return (
    <div className="relative size-full bg-black text-white">
      {type === MomentType.video ? (
        <Film address={large!} />
      ) : (
        <CheckedImage src={large!} alt={tr('preview')} className="size-full object-contain" />
      )}
      <div className="absolute inset-x-0 top-0 flex items-start justify-between p-12 pt-safe">
        <VomoIconButton
          icon="assets/images/app_back_white.webp"
          label={tr('Back')}
          className="mt-12 size-32 rounded-full bg-black/40"
          matchTextDirection
          onClick={() => page.close()}
        />
        {small && (
          <button
            aria-label={tr('Selfie camera')}
            className="mt-12 size-108 overflow-clip rounded-w-20 border border-white/60"
            onClick={() => setSwapped(!isSwapped)}
          >
            <CheckedImage src={small} className="size-full object-cover" />
          </button>
        )}
      </div>
      <div className="absolute inset-x-0 bottom-0 flex justify-center bg-linear-to-t from-black/60 p-16 pb-[calc(24*var(--w)+env(safe-area-inset-bottom))]">
        <VomoGoldButton onClick={confirm}>{tr('Confirm')}</VomoGoldButton>
      </div>
    </div>
  )
}

/** Saves copies in the phone's album. A failure is only logged, since the post doesn't need them. */
async function save(type: number, files: readonly Blob[]) {
  const operation = type === MomentType.video ? album.saveFilm : album.savePicture
  for (const file of files)
    await operation(file).catch((error) => Logger.user('album_failed', 'Saving a copy in the album failed', error))
}

/** Plays the recorded video in a loop. A tap pauses or resumes it. */
function Film({ address }: { address: string }) {
  const film = useRef<HTMLVideoElement>(null)
  const [isPlaying, setPlaying] = useState(true)
  const toggle = () => void (isPlaying ? film.current!.pause() : film.current!.play())
  return (
    <button aria-label={tr('preview')} className="block size-full active:opacity-100" onClick={toggle}>
      {/* biome-ignore lint/a11y/useMediaCaption: videos of users have no captions */}
      <video
        ref={film}
        src={address}
        autoPlay
        loop
        playsInline
        className="size-full object-contain"
        onPlay={() => setPlaying(true)}
        onPause={() => setPlaying(false)}
      />
      <AssetGenImage
        src="assets/images/dynamic_video_play.webp"
        className={`absolute inset-0 m-auto size-70 transition-opacity duration-200 ${isPlaying ? 'opacity-0' : ''}`}
      />
    </button>
  )
}
