import { useState } from 'react'
import { overlay } from '#/overlay/overlay'
import { album } from '#/platform/media/album'
import { network } from '#/platform/network'
import { Logger } from '#/utils/logger/logger'
import { tr } from '#/utils/translate'
import { ZoomablePicture } from '#/widgets/pictures/zoomable_picture'
import { showToast } from '#/widgets/vomo_toast'
import { PreviewFrame } from './preview_frame'

interface Props {
  /** Of a picture that was chosen here. It counts before the other address. */
  imagePath?: string
  imageUrl?: string
}

/** One picture, to be looked at closely and kept. */
export function SingleImagePreview({ imagePath, imageUrl = '' }: Props) {
  const [hasFailed, setHasFailed] = useState(false)
  const address = imagePath || imageUrl
  const download = async () => {
    try {
      await overlay.loadingWhile(fetchPicture(address).then(album.savePicture))
      showToast(tr('Successfully saved to the album'))
    } catch (error) {
      Logger.user('save_picture_failed', Logger.truncate(address), error)
      showToast(tr('Save failed'))
    }
  }
  return (
    <PreviewFrame
      action={
        !hasFailed && (
          <button
            className="h-32 rounded-full bg-linear-to-tr from-main-deep to-main-primary px-16 font-medium sp-14"
            onClick={download}
          >
            {tr('Download')}
          </button>
        )
      }
    >
      {hasFailed ? (
        <p className="flex size-full items-center justify-center sp-14">{tr('Load failed')}</p>
      ) : (
        <ZoomablePicture src={address} minScale={imagePath ? 0.9 : 1} onError={() => setHasFailed(true)} />
      )}
    </PreviewFrame>
  )
}

/** As the browser has stored it, unless it did so without leave for scripts. */
async function fetchPicture(address: string): Promise<Blob> {
  const reply = await network
    .fetch(address, { cache: 'force-cache' })
    .catch(() => network.fetch(address, { cache: 'reload' }))
  if (!reply.ok) throw new Error(`${reply.status}`)
  return reply.blob()
}
