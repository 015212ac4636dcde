import { useEffect, useRef } from 'react'
import { drawScaled } from '#/utils/files/fit_picture'

interface Props {
  file: Blob
  alt?: string
  className?: string
}

/**
 * Shows a picture that the user has just chosen. Only a small copy of it is drawn, because the browser would keep
 * several large photos in memory at full size.
 */
export function ChosenPicture({ file, alt = '', className = 'size-full' }: Props) {
  const canvas = useRef<HTMLCanvasElement>(null)
  useEffect(() => {
    const view = canvas.current!
    const place = { width: view.clientWidth * devicePixelRatio, height: view.clientHeight * devicePixelRatio }
    const show = (drawing: OffscreenCanvas) => {
      Object.assign(view, { width: drawing.width, height: drawing.height })
      view.getContext('2d')!.drawImage(drawing, 0, 0)
    }
    drawScaled(file, place).then(show, () => {}) // without a preview, the picture can still be sent
  }, [file])
  return <canvas ref={canvas} role="img" aria-label={alt} className={`object-cover ${className}`} />
}
