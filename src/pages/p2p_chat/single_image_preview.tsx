import { useState } from 'react'
import { album } from '#/platform/media/album'
import { network } from '#/platform/network'
import { act } from '#/services/actions'
import { tr } from '#/utils/translate'
import { ZoomablePicture } from '#/widgets/pictures/zoomable_picture'
import { PreviewFrame } from './preview_frame'

interface Props {
  /** Local URL of a picture that was chosen on this phone. It takes precedence over `imageUrl`. */
  imagePath?: string
  imageUrl?: string
}

/** Page with a picture that the user can zoom and save. */
export function SingleImagePreview({ imagePath, imageUrl = '' }: Props) {
  const [hasFailed, setHasFailed] = useState(false)
  const address = imagePath || imageUrl
  const download = () =>
    act(`save_picture ${address}`, [address], (address) => fetchPicture(address).then(album.savePicture), {
      done: tr('Successfully saved to the album'),
      failure: tr('Save failed'),
    })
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
      <ZoomablePicture src={address} minScale={imagePath ? 0.9 : 1} onError={() => setHasFailed(true)} />
    </PreviewFrame>
  )
}

/**
 * Loads a picture, from the browser's cache if possible. If the cached response lacks CORS headers, scripts can't read
 * it, so the picture is loaded again.
 */
async function fetchPicture(address: string): Promise<Blob> {
  const reply = await network
    .fetch(address, { cache: 'force-cache' })
    .catch(() => network.fetch(address, { cache: 'reload' }))
  if (!reply.ok) throw new Error(`${reply.status}`)
  return reply.blob()
}
