import { type PointerEvent, useRef, useState } from 'react'
import { usePage } from '#/router/page_stack'
import { tr } from '#/utils/translate'
import { Carousel } from '#/widgets/carousel/carousel'
import { PageMarks } from '#/widgets/carousel/page_marks'
import { TAP_SLOP } from '#/widgets/one_finger'
import { ZoomablePicture } from '#/widgets/pictures/zoomable_picture'
import { tap } from '#/widgets/tap'

interface Props {
  initialIndex?: number
  imageUrls?: readonly string[]
}

/**
 * Shows photos in full screen, one at a time. The user closes the page with a tap, or by pulling a photo far up or
 * down.
 */
export function PhotoPreviewPage({ initialIndex = 0, imageUrls = [] }: Props) {
  const page = usePage()
  const [index, setIndex] = useState(imageUrls[initialIndex] === undefined ? 0 : initialIndex)
  const background = useRef<HTMLDivElement>(null)
  const finger = useRef({ x: 0, y: 0 })

  const pull = (way: number, isOff = false) => {
    if (isOff) page.close()
    else background.current!.style.opacity = `${1 - way}`
  }
  const isTap = ({ clientX, clientY }: { clientX: number; clientY: number }) =>
    Math.hypot(clientX - finger.current.x, clientY - finger.current.y) < TAP_SLOP
  return (
    <div
      {...tap((event) => isTap(event) && page.close())}
      role="presentation"
      tabIndex={-1}
      className="relative size-full"
      onPointerDownCapture={({ isPrimary, clientX: x, clientY: y }: PointerEvent) => {
        if (isPrimary) finger.current = { x, y }
      }}
    >
      <div ref={background} className="absolute inset-0 bg-black" />
      <button className="sr-only" onClick={() => page.close()}>
        {tr('Close')}
      </button>
      <Carousel index={index} onIndexChange={setIndex} duration={300}>
        {imageUrls.map((url, i) => (
          <ZoomablePicture key={`${i} ${url}`} src={url} minScale={0.9} onPull={pull} />
        ))}
      </Carousel>
      <PageMarks count={imageUrls.length} index={index} className="absolute inset-x-0 bottom-[60px]" />
    </div>
  )
}
