import { type ComponentType, useEffect, useState } from 'react'
import type { Area, CropperProps } from 'react-easy-crop'
import { type Close, overlay } from '#/overlay/overlay'
import { lazyPage } from '#/router/lazy_page'
import { Logger } from '#/utils/logger/logger'
import { tr } from '#/utils/translate'
import { VomoIconButton } from '#/widgets/buttons/vomo_icon_button'
import { VomoSimpleLightTextButton } from '#/widgets/buttons/vomo_simple_light_text_button'
import { showCenterToast } from '#/widgets/vomo_toast'
import { editPicture } from './edit_picture'

const Cropper = lazyPage(async () => (await import('react-easy-crop')).default as ComponentType<Partial<CropperProps>>)

/** Editor that crops a picture to a square and rotates it. */
export const EditorImagePage = {
  /**
   * Resolves with the edited picture, or with undefined if the user cancels. If the edit fails, a toast says so, and
   * this also resolves with undefined.
   */
  file(file: File) {
    const url = URL.createObjectURL(file)
    return overlay.show<File>((close) => <Editor file={file} url={url} close={close} />, {
      tag: 'editorDialog',
      clickMaskDismiss: false,
      backDismiss: false,
      animation: 'fade', // the default animation grows, and the cropper would measure a box that is too small
    })
  },
}

const corners = [
  'top-0 left-0 border-t-5 border-l-5',
  'top-0 right-0 border-t-5 border-r-5',
  'bottom-0 left-0 border-b-5 border-l-5',
  'right-0 bottom-0 border-r-5 border-b-5',
]
const untouched = { crop: { x: 0, y: 0 }, zoom: 1, quarters: 0 }

function Editor({ file, url, close }: { file: File; url: string; close: Close<File> }) {
  const [{ crop, zoom, quarters }, setEdit] = useState(untouched)
  const change = (changes: Partial<typeof untouched>) => setEdit((edit) => ({ ...edit, ...changes }))
  const [area, setArea] = useState<Area>()
  /** Side of the square on the screen to which the picture is cropped, in pixels. */
  const [frame, setFrame] = useState(0)
  /** Zoom at which the picture just fills the square. It depends on the shape of the picture. */
  const [fit, setFit] = useState(1)

  useEffect(() => () => URL.revokeObjectURL(url), [url])

  const fail = (error?: unknown) => {
    Logger.error('image_edit_failed', 'editor_image confirm edit failed', error)
    close()
    showCenterToast(tr('Image upload failed,please try again'))
  }

  return (
    <div className="flex size-full flex-col bg-black pt-safe pb-safe">
      <header className="flex h-56 items-center justify-between px-16">
        <VomoIconButton
          icon="assets/images/app_back_white.webp"
          label={tr('Back')}
          className="size-24"
          matchTextDirection
          onClick={() => close()}
        />
        <VomoSimpleLightTextButton
          className="h-32 min-w-80 rounded-w-16 bg-main-primary font-semibold text-white sp-12 disabled:opacity-60"
          disabled={!area}
          onClick={() => editPicture(file, area!, quarters).then(close, fail)}
        >
          {tr('Confirm')}
        </VomoSimpleLightTextButton>
      </header>
      <div
        ref={(box) => void (box && setFrame(Math.min(box.clientWidth * (327 / 375), box.clientHeight)))}
        className="relative grow"
      >
        <Cropper
          image={url}
          crop={crop}
          zoom={zoom * fit}
          minZoom={fit}
          maxZoom={8 * fit}
          rotation={quarters * 90}
          cropSize={{ width: frame, height: frame }}
          showGrid={false}
          classes={{ cropAreaClassName: 'border-[0.6px]! border-white! text-transparent!' }}
          mediaProps={{ onError: () => fail() }}
          onCropChange={(crop) => change({ crop })}
          onZoomChange={(zoom) => change({ zoom: zoom / fit })}
          onCropComplete={(_, area) => setArea(area)}
          onMediaLoaded={({ width, height }) => setFit(frame / Math.min(width, height))}
        />
        <i className="pointer-events-none absolute inset-0 m-auto" style={{ width: frame, height: frame }}>
          {corners.map((corner) => (
            <i key={corner} className={`absolute size-30 border-white ${corner}`} />
          ))}
        </i>
      </div>
      <footer className="flex h-40 items-center justify-between px-16">
        <VomoIconButton
          icon="assets/images/ic_outline_cancel.webp"
          label={tr('Reset')}
          className="size-24"
          matchTextDirection
          onClick={() => setEdit(untouched)}
        />
        <VomoIconButton
          icon="assets/images/ic_outline_rotation.webp"
          label={tr('Rotate')}
          className="size-24"
          matchTextDirection
          onClick={() => change({ quarters: quarters + 1 })}
        />
      </footer>
    </div>
  )
}
